#include "app/web/suggestions.h"

#include "app/start/qtappl.h"
#include "app/web/downloader.h"

#include <QKeyEvent>
#include <QLineEdit>
#include <QListWidget>
#include <QXmlStreamReader>

using namespace std::chrono_literals;

namespace {

constexpr int MOST_ROWS_SHOWN = 10;

// Of a damaged answer, those before the damage.
QStringList suggestionsIn(QByteArray const& answer) {
    QStringList choices;
    for (QXmlStreamReader xml(answer); !xml.atEnd();)
        if (xml.readNext() == QXmlStreamReader::StartElement && xml.name() == "suggestion")
            choices << xml.attributes().value("data").toString();
    return choices;
}

} // namespace

GSuggestCompletion::GSuggestCompletion(QLineEdit* editor)
    : QObject(editor)
    , m_pEditor(editor)
    , m_pPopup(new QListWidget(editor)) {
    m_pPopup->setWindowFlags(Qt::Popup);
    m_pPopup->setFocusPolicy(Qt::NoFocus);
    m_pPopup->setFocusProxy(editor);
    m_pPopup->setMouseTracking(true);
    m_pPopup->setFrameStyle(int(QFrame::Box) | QFrame::Plain);
    m_pPopup->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_pPopup->installEventFilter(this);
    connect(m_pPopup, &QListWidget::itemClicked, this, &GSuggestCompletion::doneCompletion);

    m_pause.setSingleShot(true);
    m_pause.setInterval(500ms);
    connect(&m_pause, &QTimer::timeout, this, &GSuggestCompletion::autoSuggest);
    connect(editor, &QLineEdit::textEdited, this, [this] {
        m_pNewest.reset(); // its words are no longer the line's
        m_pause.start();
    });
}

GSuggestCompletion::~GSuggestCompletion() = default;

void GSuggestCompletion::preventSuggest() {
    m_pause.stop();
    m_pNewest.reset();
    m_pPopup->hide();
}

void GSuggestCompletion::autoSuggest() {
    WebAddresses const& addresses = program().m_addresses;
    if (addresses.suggest.isEmpty() || m_pEditor->text().trimmed().isEmpty()) return;
    m_pNewest = std::make_unique<FileDownloader>(addresses.suggestions(m_pEditor->text()));
    connect(m_pNewest.get(), &FileDownloader::downloaded, this, [this] {
        if (m_pNewest->failure().isEmpty()) showCompletion(suggestionsIn(m_pNewest->downloadedData()));
    });
}

void GSuggestCompletion::showCompletion(QStringList const& choices) {
    if (choices.isEmpty()) return;
    m_pPopup->clear();
    m_pPopup->addItems(choices);
    int const rows = std::min(choices.size(), MOST_ROWS_SHOWN);
    m_pPopup->setFixedSize(m_pEditor->width(),
                           rows * m_pPopup->sizeHintForRow(0) + 2 * m_pPopup->frameWidth());
    m_pPopup->move(m_pEditor->mapToGlobal({0, m_pEditor->height()}));
    m_pPopup->setFocus();
    m_pPopup->show();
}

void GSuggestCompletion::doneCompletion() {
    m_pause.stop();
    hidePopup();
    if (m_pPopup->currentItem()) m_pEditor->setText(m_pPopup->currentItem()->text()); // else what was typed
    emit m_pEditor->returnPressed();
}

bool GSuggestCompletion::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::KeyPress) return onKey(static_cast<QKeyEvent&>(*event));
    if (event->type() != QEvent::MouseButtonPress) return false;
    hidePopup(); // a press on an item goes to the viewport, so this one is beside the list
    return true;
}

bool GSuggestCompletion::onKey(QKeyEvent& event) {
    switch (event.key()) {
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_Home:
    case Qt::Key_End:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown: return false;
    case Qt::Key_Return:
    case Qt::Key_Enter: doneCompletion(); return true;
    case Qt::Key_Escape: hidePopup(); return true;
    default: // the typing goes on
        hidePopup();
        m_pEditor->event(&event);
        return true;
    }
}

void GSuggestCompletion::hidePopup() {
    m_pPopup->hide();
    m_pEditor->setFocus();
}
