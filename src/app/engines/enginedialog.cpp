#include "app/engines/enginedialog.h"

#include "app/dialogs/input.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "core/game/engineprotocol.h"
#include "core/play/xbase.h"
#include "engines/catalogue.h"
#include "engines/choice.h"
#include "engines/session.h"
#include "store/engines.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QDir>
#include <QFileDialog>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSettings>

namespace {

constexpr int LONGEST_NAME = 40; // of a player
constexpr int FIELD_LETTERS = 50, SIZES_IN_ROW = 4;
QString const LAST_PROGRAM = "engineFile";

std::wstring trimmed(QLineEdit const* line) { return line->text().trimmed().toStdWString(); }

// A name alone is looked for among the installed programs.
QString programPath(QString const& entered) {
    if (entered.isEmpty()) return {};
    QString const found =
        entered.contains('/') ? QString() : text(nuvik::findProgram(entered.toStdWString()));
    if (!found.isEmpty()) return found;
    return QDir::cleanPath(QDir::home().absoluteFilePath(entered.mid(entered.startsWith("~/") ? 2 : 0)));
}

} // namespace

MyExternalEngine::MyExternalEngine(QWidget* parent)
    : QDialog(parent)
    , m_pFields(new QWidget)
    , m_pForm(new QFormLayout(m_pFields))
    , m_pProtocol(new QComboBox)
    , m_pSizes(new QWidget)
    , m_pStatus(new QLabel) {
    setModal(true);
    m_pForm->setContentsMargins(0, 0, 0, 0);
    m_pName = addLine(tr("Name:"), "name");
    m_pName->setMaxLength(LONGEST_NAME);
    m_pName->setMinimumWidth(FIELD_LETTERS * fontMetrics().averageCharWidth());
    auto* const select = new QPushButton(tr("Select"));
    select->setAutoDefault(false);
    connect(select, &QPushButton::clicked, this, &MyExternalEngine::selectProgram);
    m_pProgram = addLine(tr("Program:"), "program", select);
    m_pArguments = addLine(tr("Arguments:"), "arguments");
    m_pForm->addRow(tr("Protocol:"), m_pProtocol);
    m_pAddress = addLine(tr("Web address:"), "address");
    m_pNote = addLine(tr("Note:"), "note");
    (new QGridLayout(m_pSizes))->setContentsMargins(0, 0, 0, 0);
    m_pForm->addRow(tr("Sizes:"), m_pSizes);

    m_pStatus->setObjectName("status");
    m_pStatus->setTextFormat(Qt::PlainText);
    m_pStatus->setWordWrap(true);
    QDialogButtonBox* const buttons = nuvik::createButtons(this);
    m_pOk = buttons->button(QDialogButtonBox::Ok);
    auto* const layout = new QVBoxLayout(this);
    layout->setSizeConstraint(QLayout::SetFixedSize);
    for (QWidget* const part : std::initializer_list<QWidget*>{m_pFields, m_pStatus, buttons})
        layout->addWidget(part);
}

MyExternalEngine::~MyExternalEngine() = default;

QLineEdit* MyExternalEngine::addLine(QString const& label, char const* name, QWidget* beside) {
    auto* const line = new QLineEdit;
    line->setObjectName(name);
    auto* const row = new QHBoxLayout;
    row->addWidget(line);
    if (beside) row->addWidget(beside);
    m_pForm->addRow(label, row);
    return line;
}

void MyExternalEngine::start(ExternalEngine* edited) {
    m_pGame = XBase::me()->m_pGame;
    m_pEdited = edited;
    ExternalEngine const shown = edited ? *edited : ExternalEngine();
    setWindowTitle((edited ? tr("Edit external engine") : tr("Add external engine")) + ": " +
                   text(m_pGame->m_displayName));
    m_pName->setText(text(shown.m_name));
    m_pProgram->setText(text(shown.m_path));
    m_pArguments->setText(text(shown.m_arguments));
    m_pAddress->setText(text(shown.m_url));
    m_pNote->setText(text(shown.m_note));
    m_pProtocol->clear();
    for (std::wstring const& protocol : nuvik::protocolsFor(*m_pGame)) m_pProtocol->addItem(text(protocol));
    if (edited && m_pProtocol->findText(text(shown.m_protocol)) < 0)
        m_pProtocol->addItem(text(shown.m_protocol));
    m_pProtocol->setCurrentText(text(shown.m_protocol));
    offerSizes(shown);
    tell({});
    m_pName->setFocus();
    show();
    activateWindow();
}

void MyExternalEngine::offerSizes(ExternalEngine const& engine) {
    qDeleteAll(std::exchange(m_sizes, {}));
    auto& grid = static_cast<QGridLayout&>(*m_pSizes->layout());
    QWidget* before = m_pNote;
    for (auto const [rows, cols] : m_pGame->sizes()) {
        auto* const box = new QCheckBox(QString("%1 \u00D7 %2").arg(rows).arg(cols));
        box->setChecked(!nuvik::isRowCol({rows, cols}, engine.m_excludedSizes));
        grid.addWidget(box, int(m_sizes.size()) / SIZES_IN_ROW, int(m_sizes.size()) % SIZES_IN_ROW);
        setTabOrder(std::exchange(before, box), box);
        m_sizes.push_back(box);
    }
    for (QWidget* const part : {m_pSizes, m_pForm->labelForField(m_pSizes)})
        part->setVisible(m_sizes.size() > 1);
}

void MyExternalEngine::selectProgram() {
    QString const path = QFileDialog::getOpenFileName(this, tr("Select the engine's program"), m_lastProgram);
    if (path.isEmpty()) return;
    m_pProgram->setText(m_lastProgram = path);
    if (m_pName->text().isEmpty()) m_pName->setText(QFileInfo(path).completeBaseName());
}

ExternalEngine MyExternalEngine::entered() const {
    ExternalEngine engine = m_pEdited ? *m_pEdited : ExternalEngine();
    engine.m_pGame = m_pGame;
    engine.m_isUserEngine = true;
    engine.m_levelScale = std::max(engine.m_levelScale, 1);
    engine.m_name = trimmed(m_pName);
    engine.m_path = programPath(m_pProgram->text().trimmed()).toStdWString();
    engine.m_arguments = trimmed(m_pArguments);
    engine.m_url = trimmed(m_pAddress);
    engine.m_note = trimmed(m_pNote);
    nuvik::setProtocol(engine, m_pProtocol->currentText().toStdWString());

    engine.m_supportedSizes.clear();
    engine.m_excludedSizes.clear();
    for (size_t i = 0; i < m_sizes.size(); ++i)
        (m_sizes[i]->isChecked() ? engine.m_supportedSizes : engine.m_excludedSizes)
            .push_back({m_pGame->sizes()[i].rows, m_pGame->sizes()[i].cols});
    return engine;
}

QString MyExternalEngine::fault(ExternalEngine const& engine) const {
    QFileInfo const file(text(engine.m_path));
    if (engine.m_name.empty()) return tr("The engine needs a name.");
    if (engine.m_name == program().m_name) return tr("That is the name of the built-in engine.");
    if (engine.m_path.empty()) return tr("Select the engine's program.");
    if (!file.isFile()) return tr("There is no file %1.").arg(file.filePath());
    if (!m_sizes.empty() && engine.m_supportedSizes.empty()) return tr("Mark at least one size.");
    for (ExternalEngine const* const other : nuvik::engineChoices(*m_pGame)) {
        if (!other || other == m_pEdited) continue;
        if (other->m_name == engine.m_name) return tr("This game has an engine of that name already.");
        if (QFileInfo(text(other->m_path)) == file)
            return tr("This game has that program already, as %1. An engine that runs inside another "
                      "program, such as wine, Java or Python, needs a starter script of its own. Put a text "
                      "file with these two lines into the engine's folder, make it executable, and select "
                      "it as the program, without arguments:\n#!/bin/sh\nexec %2")
                .arg(text(other->m_name), text(engine.m_path + L' ' + engine.m_arguments));
    }
    return {};
}

void MyExternalEngine::accept() {
    if (m_greeting) return;
    ExternalEngine const engine = entered();
    if (QString const reason = fault(engine); !reason.isEmpty()) return tell(reason);

    tell(tr("Waiting for the answer of %1\u2026").arg(text(engine.m_name)));
    setWaiting(true);
    m_greeting = std::make_unique<EngineSession>(
        engine, [this, name = text(engine.m_name)] { tell(tr("%1 is loading\u2026").arg(name)); });
    m_greeting->ask(engines::makeRequest(engines::Task::greet, engine), [this, engine](auto const& answer) {
        setWaiting(false);
        answer.failure.empty() ? keep(engine) : tell(text(engine.m_name + L' ' + answer.failure));
    });
}

// The database first: what it refuses changes nothing.
void MyExternalEngine::keep(ExternalEngine const& engine) {
    ExternalEngine stored = engine;
    if (!(m_pEdited ? nuvik::updateEngine(stored) : nuvik::insertEngine(stored)))
        return tell(tr("The engine can't be stored in the database."));
    if (m_pEdited) {
        nuvik::replaceInGame(*m_pEdited, stored);
    } else {
        m_pGame->m_engineNames.push_back(stored.m_name);
        ExternalEngine::all.push_back(std::make_unique<ExternalEngine>(stored));
    }
    nuvik::resumeComputer();
    QDialog::accept();
}

void MyExternalEngine::done(int result) {
    setWaiting(false);
    QDialog::done(result);
}

void MyExternalEngine::onNewGame() {
    if (isVisible() && m_pGame != XBase::me()->m_pGame) reject();
}

void MyExternalEngine::tell(QString const& status) {
    m_pStatus->setText(status);
    m_pStatus->setVisible(!status.isEmpty());
}

void MyExternalEngine::setWaiting(bool isWaiting) {
    if (!isWaiting) m_greeting.reset();
    m_pFields->setEnabled(!isWaiting);
    m_pOk->setEnabled(!isWaiting);
    if (!isWaiting) m_pProgram->setFocus(); // else Return would press Cancel
}

void MyExternalEngine::readSettings(QSettings& settings) {
    m_lastProgram = settings.value(LAST_PROGRAM).toString();
}

void MyExternalEngine::writeSettings(QSettings& settings) const {
    settings.setValue(LAST_PROGRAM, m_lastProgram);
}
