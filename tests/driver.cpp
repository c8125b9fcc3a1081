// Linked into the real program: does what a line on the standard input says, and answers each with a line of
// what is to be seen then. tests/app/keeping/copy.h is its other end.
#include "app/recordingvoice.h"
#include "app/widgets/note.h"
#include "app/window/mainwindow.h"
#include "core/files/gamefile.h"
#include "core/play/xbase.h"

#include <QAbstractButton>
#include <QAction>
#include <QApplication>
#include <QJsonDocument>
#include <QJsonObject>
#include <QListView>
#include <QMessageBox>
#include <QSocketNotifier>
#include <QThread>
#include <QTimer>

#include <cstdio>
#include <cstdlib>
#include <map>

namespace {

MainWindow* mainWindow() {
    for (QWidget* const widget : QApplication::topLevelWidgets())
        if (auto* const window = qobject_cast<MainWindow*>(widget)) return window;
    return nullptr;
}

QMessageBox* openBox() { return qobject_cast<QMessageBox*>(QApplication::activeModalWidget()); }

// Later, since it may open a box and wait there.
template<class Control>
void press(QWidget* window, QString const& text, void (Control::*use)()) {
    for (Control* const control : window ? window->findChildren<Control*>() : QList<Control*>())
        if (control->text().remove('&') == text) return QTimer::singleShot(0, control, use);
}

// Buttons by their names, and rows of lists as "list=row".
void clickAll(QStringList const& names) {
    for (QString const& name : names) {
        if (auto* const button = mainWindow()->findChild<QAbstractButton*>(name)) button->click();
        if (auto* const list = mainWindow()->findChild<QListView*>(name.section('=', 0, 0)))
            list->setCurrentIndex(list->model()->index(name.section('=', 1).toInt(), 0));
    }
}

// What is chosen in the open dialog, in the same form.
QString choices() {
    QWidget const* const dialog = QApplication::activeModalWidget();
    if (!dialog) return {};
    QStringList all;
    for (QAbstractButton const* const button : dialog->findChildren<QAbstractButton*>())
        if (button->isChecked()) all += button->objectName();
    for (QListView const* const list : dialog->findChildren<QListView*>())
        if (list->model()->rowCount())
            all += list->objectName() + '=' + QString::number(list->currentIndex().row());
    all.sort();
    return all.join(' ');
}

using Command = void (*)(XBase&, QString const&);
std::map<QString, Command> const COMMANDS{
    {"look", [](XBase&, QString const&) {}},
    {"action", [](XBase&, QString const& text) { press(mainWindow(), text, &QAction::trigger); }},
    {"answer", [](XBase&, QString const& text) { press(openBox(), text, &QAbstractButton::click); }},
    {"click", [](XBase&, QString const& names) { clickAll(names.split(' ')); }},
    {"command", [](XBase& base, QString const& code) { base.onCommand(code.toInt()); }},
    {"game", [](XBase& base, QString const& name) { base.setGameForName(name.toStdWString()); }},
    {"open", [](XBase&, QString const& path) { nuvik::loadFile(path.toStdWString()); }},
    {"losescreen", [](XBase&, QString const&) { std::exit(EXIT_FAILURE); }}, // as Qt does then
    {"level", [](XBase& base, QString const& level) { base.m_pGame->setLevel(level.toInt()); }},
    {"play",
     [](XBase& base, QString const& moves) {
         base.m_engine.m_animate = false;
         for (QString const& move : moves.split(',')) base.doMoveFromString(move.toStdWString(), notation_AN);
     }},
};

void answer() {
    XBase const& base = *XBase::me();
    MyNote const* const note = mainWindow()->findChild<MyNote*>();
    QJsonObject const seen{
        {"game", QString::fromStdWString(base.m_pGame->m_displayName)},
        {"moves", QString::fromStdWString(base.movesToString(false))},
        {"length", QString::number(base.m_engine.m_historyLength)},
        {"level", QString::number(base.m_pGame->m_computerLevel)},
        {"name", QString::fromStdWString(base.m_pBoard->getPlayerName(STONE_X))},
        {"box", openBox() ? openBox()->text() : ""},
        {"choices", choices()},
        {"note", note->text()},
    };
    std::puts(QJsonDocument(seen).toJson(QJsonDocument::Compact));
    std::fflush(stdout);
}

void listen() {
    if (QThread::currentThread()->loopLevel() == 0)
        return QTimer::singleShot(10, listen); // it is still starting
    auto* const input = new QSocketNotifier(0, QSocketNotifier::Read, qApp);
    QObject::connect(input, &QSocketNotifier::activated, input, [input] {
        char text[4096];
        if (!std::fgets(text, sizeof text, stdin)) return input->setEnabled(false);
        QString const line = QString(text).trimmed();
        COMMANDS.at(line.section(' ', 0, 0))(*XBase::me(), line.section(' ', 1));
        QTimer::singleShot(0, input, answer);
    });
}

void listenSoon() {
    recordSpeech();
    QTimer::singleShot(0, listen);
}

} // namespace

Q_COREAPP_STARTUP_FUNCTION(listenSoon)
