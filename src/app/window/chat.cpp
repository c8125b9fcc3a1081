#include "app/window/chat.h"

#include "app/chat/talkwindow.h"
#include "app/engines/enginemanager.h"
#include "app/start/qtappl.h"
#include "app/window/actions.h"
#include "app/window/helpcommands.h"
#include "app/window/mainwindow.h"
#include "core/play/missingengine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/quotes.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/facts.h"
#include "talk/typedmove.h"

#include <algorithm>

using std::wstring;

namespace {

wstring nameOf(ActionRow const& row) {
    return QString(row.text).remove('&').remove(',').toLower().toStdWString();
}

// Where the window offers it: in a menu, on a tool bar that is shown, or on neither, as those of the move
// list.
bool isWithinReach(Control control, ControlStates const& states) {
    auto const holds = [&](auto const& row) { return std::ranges::count(row.items, control) > 0; };
    auto const shows = [&](BarRow const& bar) { return holds(bar) && states[bar.control].visible; };
    return std::ranges::any_of(menuRows(), holds) || std::ranges::none_of(barRows(), holds) ||
           std::ranges::any_of(barRows(), shows);
}

// Whether this game and this copy have the command, though it may be off at the moment.
bool isOffered(MainWindow const& main, Control control) {
    WindowState inMidGame = lookAt(*XBase::me(), {});
    inMidGame.busy = inMidGame.twoComputers = false;
    inMidGame.moveNumber = inMidGame.startMoveNumber + 1;
    inMidGame.historyLength = inMidGame.moveNumber + 1;
    ControlStates const states = main.states();
    return states[control].visible && isWithinReach(control, states) &&
           controlStates(inMidGame)[control].enabled;
}

wstring whyHidden(ActionRow const& row) {
    wstring const& game = XBase::me()->m_pGame->m_displayName;
    switch (row.control) {
    case control_ADVISE: return L"I give no hints in " + game + L".";
    case control_ENGINE_MANAGER: return game + L" has no engines for the engine manager yet.";
    case control_PASS: return L"In " + game + L" nobody can choose to pass: whoever can move has to.";
    case control_BROWSE_LOADED: return L"No file with many games has been opened.";
    case control_APPLICATION_SITE:
    case control_GAME_SITE:
    case control_ANDROID:
    case control_CHECK_VERSION: return L"I have no address for that.";
    default: return game + L" has no " + chat::inQuotes(nameOf(row)) + L".";
    }
}

// Empty: it is on.
wstring whyOff(ActionRow const& row, ControlStates const& states) {
    Control const control = row.control;
    BaseGame const& game = *XBase::me()->m_pGame;
    wstring const name = chat::inQuotes(nameOf(row));
    if (!states[control].visible) return nuvik::isOnServer() ? chat::whyNotNow() : whyHidden(row);
    if (states[control].enabled && isWithinReach(control, states)) {
        bool const needsTurn = control == control_PASS || control == control_ADVISE;
        return needsTurn ? chat::whyNoMove() : L"";
    }
    if (wstring const reason = chat::whyNotNow(); !reason.empty()) return reason;
    switch (control) {
    case control_UNDO:
    case control_FIRST:
    case control_PREV: return L"We are at the beginning: there is no move to take back.";
    case control_NEXT:
    case control_LAST: return L"We are at the last move already.";
    case control_DONE:
    case control_CLEAR:
    case control_CHANGE_PLAYER: return name + L" works only while a position is being set up.";
    case control_CANCEL: return L"There is nothing to cancel.";
    case control_SAY: return name + L" reads a page aloud, and none is on the board.";
    default: break;
    }
    if (states[control].enabled) return L"Not while something covers the board. \"cancel\" takes it away.";
    return name + L" is off in " + game.m_displayName + L" as it stands.";
}

wstring advise(MainWindow& main) {
    XBase& base = *XBase::me();
    if (wstring const reason = nuvik::whyEngineNeeded(*base.m_pGame); !reason.empty()) return reason;
    int const searches = base.m_engine.m_turn;
    chat::uncoverBoard();
    main.advise();
    if (base.m_pGame->m_ownAdvice) return L"In this puzzle I give my advice at the board.";
    if (base.m_engine.m_turn == searches) return L"I can't advise here without an engine.";
    return MyTalkEngine::me->afterSearch([&base] {
        wstring const& prompt = base.m_pBoard->m_promptText; // "...: e2-e4"
        size_t const colon = prompt.find(L": ");
        return colon == wstring::npos ? L"I found no move."
                                      : L"I would play " + prompt.substr(colon + 2) + L".";
    });
}

wstring whyUndone(ActionRow const& row) {
    if (row.control == control_DONE)
        return L"A game can't begin from this position. " + XBase::me()->m_pBoard->m_promptText;
    return chat::inQuotes(nameOf(row)) + L" was not carried out.";
}

wstring runAction(MainWindow& main, ActionRow const& row) {
    // The window's "Undo" brings the game before back, too.
    if (row.control == control_UNDO && XBase::me()->offersGameBefore() &&
        !main.states()[control_UNDO].enabled)
        return chat::runCommand(L"restart");
    if (wstring const reason = whyOff(row, main.states()); !reason.empty()) return reason;
    if (row.control == control_ADVISE) return advise(main);
    XEngine const& engine = XBase::me()->m_engine;
    int const moves = engine.m_moveNumber;
    bool const isAboutMove = row.control == control_COMMENT || row.control == control_EVALUATE;
    if (isAboutMove && moves == 0) return chat::fact(L"last_move");
    if (isAboutMove) main.pointAtMove(moves - 1);
    wstring const name = row.control == control_RESTART && XBase::me()->offersGameBefore()
                             ? L"the old game is back"
                             : nameOf(row);
    if (!row.run(main)) return whyUndone(row);
    if (row.control == control_PASS) MyTalkEngine::me->tellNextMove();
    bool const isNewTurn = engine.m_moveNumber != moves && !XBase::me()->m_pGame->m_isPuzzle;
    return L"OK: " + name + L"." + (isNewTurn ? L" " + chat::fact(L"turn") : L"");
}

void addWindowCommands(MainWindow& main) {
    for (ActionRow const& row : actionRows()) {
        // The tips of the steps through the game are all the same.
        bool const isStep =
            row.control == control_PREV || row.control == control_NEXT || row.control == control_LAST;
        QString const description = isStep
                                        ? QString("To the %1 move").arg(QString::fromStdWString(nameOf(row)))
                                    : row.tip ? QString(row.tip)
                                              : QString(row.text).remove('&');
        chat::addCommand(
            nameOf(row), description.toStdWString(), [&main, &row] { return runAction(main, row); },
            [&main, control = row.control] { return isOffered(main, control); });
    }
    auto const hasEngines = [&main] { return isOffered(main, control_ENGINE_MANAGER); };
    chat::addCommand(
        L"engineManager", L"Open the engine manager", [] { return chat::runCommand(L"engine manager"); },
        hasEngines);
    chat::addCommand(
        L"closeEngineManager", L"Close the engine manager",
        [&main] {
            if (auto* const manager = main.windows().find<MyEngineManager>()) manager->close();
            return L"The engine manager is closed.";
        },
        hasEngines);
    chat::addCommand(L"FICS_run", L"Open the window of the chess server", [&main] {
        main.runChessInternetServer();
        return L"Here is the window of the chess server.";
    });
    chat::addCommand(L"FICS_close", L"Close the window of the chess server", [&main] {
        main.closeChessServerWindow();
        return L"The window of the chess server is closed.";
    });
}

} // namespace

Chat::Chat(MainWindow& main, nuvik::StartConfig const& config)
    : m_engine({config.talk, config.words, config.aimlFolder, program().getResourceFile(L"talk.json")}) {
    addWindowCommands(main);
    m_engine.m_show = [&main](wstring const& text) {
        if (auto* const window = main.windows().find<MyTalk>()) window->addText(text);
        MyTalk::speak(text);
    };
    mylb::MyQuote::loadQuotesFromResource();
}

void openChat(MainWindow& main) {
    if (!main.windows().find<MyTalk>()) {
        QObject::connect(
            &main.windows().get<MyTalk>(), &MyTalk::helpWanted, &main, [&main](QString const& name) {
                if (BaseGame const* const game = XBase::me()->getGameForName(name.toStdWString()))
                    showHelpOf(main, *game);
            });
    }
    main.windows().get<MyTalk>().start();
}
