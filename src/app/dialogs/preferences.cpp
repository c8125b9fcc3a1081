#include "app/dialogs/preferences.h"

#include "app/dialogs/input.h"
#include "app/dialogs/schemelist.h"
#include "app/dialogs/voicepage.h"
#include "app/widgets/viewsettings.h"
#include "core/play/xbase.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>
#include <QTabWidget>

// A tab with one switch. Each answer says what it means.
struct Question {
    struct Answer {
        char const *text, *meaning;
    };
    char const *title, *name, *label;
    Answer yes, no;
    bool& (*setting)();
};

namespace {

constexpr int MARGIN = 14, INDENT = 22;

constexpr Question QUESTIONS[] = {
    {"Sound",
     "rdSound",
     "Turn",
     {"On", "Every move is heard, and so are a refused move and the end of a game."},
     {"Off", "No sounds are played. The voice has a switch of its own."},
     []() -> bool& { return XBase::me()->m_soundOn; }},
    {"Animation",
     "rdAnimation",
     "Turn",
     {"On", "Pieces slide to their cells, so that the eye can follow a move."},
     {"Off", "Pieces stand on their new cells at once."},
     []() -> bool& { return XEngine::pMe->m_animate; }},
    {"History",
     "rdShowMoveTime",
     "Show move's time:",
     {"Yes", "The list of moves tells how long each one took:  e2-e4 3.5s"},
     {"No", "The list has the moves alone:  e2-e4"},
     []() -> bool& { return XBase::me()->m_showMoveTimes; }},
};

QLabel* heading(QString const& text) { return new QLabel("<b>" + text.toHtmlEscaped() + "</b>"); }

} // namespace

Preferences::Preferences(QWidget* parent)
    : QDialog(parent)
    , m_pTabs(new QTabWidget)
    , m_pVoice(new VoicePage)
    , m_pSchemes(new SchemeList) {
    setWindowTitle(tr("Preferences"));
    setModal(true);
    m_pTabs->setUsesScrollButtons(false);
    auto* const layout = new QVBoxLayout(this);
    layout->addWidget(m_pTabs);

    QVBoxLayout& speech = addTab("Speach");
    addCheckBox(speech, "chkSpeach", "Turn On", []() -> bool& { return XBase::me()->m_speechOn; });
    speech.addWidget(m_pVoice, 1);
    connect(m_pVoice, &VoicePage::checked, this, &Preferences::applied);
    for (Question const& question : QUESTIONS) addQuestionTab(question);
    addTab("Color scheme").addWidget(m_pSchemes);
    addControlsTab();

    addButtons(*layout);
}

void Preferences::addButtons(QVBoxLayout& layout) {
    QDialogButtonBox* const buttons = nuvik::createButtons(this);
    layout.addWidget(buttons);
    QPushButton* const applyButton = buttons->addButton(QDialogButtonBox::Apply);
    connect(applyButton, &QPushButton::clicked, this, &Preferences::apply);
    applyButton->setObjectName("cmdApply");
    buttons->button(QDialogButtonBox::Ok)->setObjectName("cmdOK");
    buttons->button(QDialogButtonBox::Cancel)->setObjectName("cmdCancel");
    buttons->button(QDialogButtonBox::Ok)->setDefault(true);
}

QVBoxLayout& Preferences::addTab(char const* title) {
    auto* const page = new QWidget;
    auto* const layout = new QVBoxLayout(page);
    layout->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    m_pTabs->addTab(page, tr(title));
    return *layout;
}

QCheckBox* Preferences::addCheckBox(QVBoxLayout& layout, char const* name, char const* text,
                                    Setting setting) {
    auto* const box = new QCheckBox(tr(text));
    box->setObjectName(name);
    layout.addWidget(box);
    m_switches.push_back({box, nullptr, std::move(setting)});
    return box;
}

void Preferences::addQuestionTab(Question const& question) {
    QVBoxLayout& layout = addTab(question.title);
    layout.addWidget(heading(tr(question.label)));
    auto const add = [&](Question::Answer const& answer, char const* suffix) {
        auto* const button = new QRadioButton(tr(answer.text));
        button->setObjectName(QString(question.name) + suffix);
        auto* const meaning = new QLabel(tr(answer.meaning));
        meaning->setWordWrap(true);
        meaning->setContentsMargins(INDENT, 0, 0, MARGIN);
        layout.addWidget(button);
        layout.addWidget(meaning);
        return button;
    };
    m_switches.push_back({add(question.yes, "Yes"), add(question.no, "No"), question.setting});
    layout.addStretch();
}

void Preferences::addControlsTab() {
    auto const view = [this](bool ViewSettings::*part) {
        return [this, part]() -> bool& { return m_pView->*part; };
    };
    QVBoxLayout& layout = addTab("Controls");
    layout.addWidget(heading(tr("Show:")));
    addCheckBox(layout, "chkShowMoves", "Moves", view(&ViewSettings::moves));
    QCheckBox* const controls =
        addCheckBox(layout, "chkShowControls", "Controls", view(&ViewSettings::controls));

    auto* const parts = new QWidget;
    auto* const indented = new QVBoxLayout(parts);
    indented->setContentsMargins(INDENT, 0, 0, 0);
    addCheckBox(*indented, "chkViewGameTime", "Game's time", view(&ViewSettings::gameTime));
    addCheckBox(*indented, "chkViewSummary", "Summary", view(&ViewSettings::summary));
    parts->setEnabled(false);
    connect(controls, &QCheckBox::toggled, parts, &QWidget::setEnabled);
    layout.addWidget(parts);
    layout.addStretch();
}

void Preferences::start(Speech& speech, ViewSettings& view) {
    m_pView = &view;
    for (auto const& [on, off, setting] : m_switches) {
        on->setChecked(setting());
        if (off) off->setChecked(!setting());
    }
    m_pVoice->load(speech);
    m_pSchemes->load();
    m_pTabs->setFocus();
    show();
}

void Preferences::apply() {
    for (Switch const& row : m_switches) row.setting() = row.on->isChecked();
    m_pVoice->apply();
    m_pSchemes->apply();
    emit applied();
}

void Preferences::accept() {
    apply();
    QDialog::accept();
}
