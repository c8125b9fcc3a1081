#include "app/window/qtenv.h"

#include "app/dialogs/calendar.h"
#include "app/dialogs/sokobanmanager.h"
#include "app/dialogs/sudokudialogs.h"
#include "app/pickers/setuppicker.h"
#include "app/reading/readingwindow.h"
#include "app/start/openweb.h"
#include "app/start/qtappl.h"
#include "app/window/mainwindow.h"
#include "base/text.h"
#include "core/play/xbase.h"
#include "engines/choice.h"
#include "games/sudoku/sudoku.h"
#include "talk/talkengine.h"

#include <QUrl>
#include <utility>

// The bot speaks as the computer: it has "lost" when the person has won.
static std::wstring closingLine(XEngine const& engine) {
    std::wstring line;
    if (engine.m_winnerKind == win_MAN && engine.m_loserKind == win_COMPUTER)
        line = nuvik::getTalkMessage(L"lost");
    if (engine.m_winnerKind == win_COMPUTER && engine.m_loserKind == win_MAN)
        line = nuvik::getTalkMessage(L"win");
    return line.empty() ? L"Game is over." : line;
}

void QTXEnv::onNewGame(BaseGame* game) {
    m_engines.endThoseOutOfPlay();
    if (m_pWindow) m_pWindow->onNewGame();
    bool const isOther = std::exchange(m_pGame, game) != game; // else an earlier position has come back
    if (isOther && m_notesOn && MyTalkEngine::me) MyTalkEngine::me->tell(nuvik::getTalkMessage(L"newgame"));
}

void QTXEnv::onSetPrompt(int, std::wstring const& text, std::wstring const& icon, bool speak) {
    if (speak) say(text, false);
    if (m_pWindow) m_pWindow->setPrompt(text, icon, speak); // what is spoken is a refusal
}

void QTXEnv::onMove() {
    if (m_pWindow) m_pWindow->onMove();
}

void QTXEnv::onSetupMode(bool) {
    refreshControls();
    repaint();
}

void QTXEnv::onNewMode(GAME_MODE) { refreshControls(); }
void QTXEnv::onCommand(int) { refreshControls(); }

void QTXEnv::onEndGame() {
    if (!m_pWindow) return;
    std::wstring const line = closingLine(XBase::me()->m_engine);
    MyTalkEngine::me ? MyTalkEngine::me->tell(line) : say(line, false);
    m_pWindow->onEndGame();
    note(std::exchange(m_noteText, {}), m_noteSeconds);
}

void QTXEnv::onSound(xSound sound) {
    if (m_pWindow) m_pWindow->playSound(sound);
}

void QTXEnv::say(std::wstring const& text, bool force) {
    if (m_pWindow) m_pWindow->speak(text, force);
}

void QTXEnv::showLog() {
    if (m_pWindow) m_pWindow->showLog();
}

void QTXEnv::note(std::wstring const& text, int seconds) {
    if (m_pWindow && m_notesOn) program().note(text, seconds);
}

void QTXEnv::onComputer(bool busy) {
    if (m_pWindow) m_pWindow->onComputer(busy);
    if (!busy && MyTalkEngine::me) MyTalkEngine::me->onSearchEnd();
}

bool QTXEnv::selectCellSetupMode(CELL* cell) { return m_pWindow && m_pWindow->selectStone(cell); }

bool QTXEnv::selectInHandSetupMode(STONE side, int kind) {
    if (!m_pWindow || XBase::me()->m_pGame->m_gameCode != game_SHOGI) return false;
    m_pWindow->windows().get<MyShogiSelectStone>().pickForHand(side, STONE_TYPE(type_SHOGI_PAWN + kind));
    return true;
}

void QTXEnv::selectDropStone(STONE side, STONE_TYPE type) {
    if (!GBoard::me) return;
    GBoard::me->m_dropPanels[side].reset();
    GBoard::me->m_dropPanels[side].selectByType(type);
    repaintShogiDrops();
}

void QTXEnv::repaintShogiDrops() {
    if (m_pWindow) m_pWindow->repaintHands();
}

void QTXEnv::message(std::wstring const& text) { program().message(text); }

bool QTXEnv::onCommand(std::wstring const& command, std::wstring const& argument) {
    if (!m_pWindow) return false;
    if (mylb::cmpi(command, L"menu") == 0)
        m_pWindow->runMenu();
    else if (mylb::cmpi(command, L"cancel") == 0)
        m_pWindow->cancel();
    else if (mylb::cmpi(command, L".ev") == 0)
        XBase::me()->showEV();
    else if (mylb::cmpi(command, L"fics") == 0)
        m_pWindow->runChessInternetServer();
    else if (command == L"web" && !argument.empty())
        nuvik::openWeb(QUrl::fromUserInput(QString::fromStdWString(argument)));
    else
        return false;
    return true;
}

void QTXEnv::execute(std::wstring const& name) {
    if (!m_pWindow) return;
    if (name == L"sokobanManager") m_pWindow->windows().get<MySokobanManager>().start();
    if (name == Sudoku::ENTER_PUZZLE) m_pWindow->windows().get<EnterSudoku>().start();
    if (name == Sudoku::SELECT_PUZZLE) myInputListSudokuRun(m_pWindow);
}

void QTXEnv::repaint() {
    if (m_pWindow) m_pWindow->repaintBoard();
}

void QTXEnv::refreshControls() {
    if (m_pWindow) m_pWindow->refreshLater();
}

void QTXEnv::showCalendar() {
    if (!m_pCalendar) m_pCalendar = std::make_unique<calendar>();
    m_pCalendar->show();
}

// ----- outside engines

void QTXEnv::setIndexForEngine(int index) {
    std::vector<ExternalEngine*> const choices = nuvik::engineChoices(*XBase::me()->m_pGame);
    if (index >= 0 && index < std::ssize(choices)) nuvik::chooseEngine(choices[index]);
}

bool QTXEnv::search(ExternalEngine* engine) {
    m_engines.search(*engine);
    return true;
}

bool QTXEnv::command(ExternalEngine* engine, std::wstring const& command, std::wstring const&, int) {
    return m_engines.command(engine, command);
}

void QTXEnv::about(ExternalEngine* engine) {
    m_engines.about(*engine, [this, name = engine->m_name](std::wstring const& words) {
        if (m_pWindow) m_pWindow->windows().get<MyTextViewer>().showFixedPitch(words, name);
    });
}
