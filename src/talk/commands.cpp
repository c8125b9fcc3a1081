#include "talk/commands.h"

#include "base/applbase.h"
#include "base/command.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/files/gamepos.h"
#include "core/play/missingengine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/openings.h"
#include "talk/answer.h"
#include "talk/arranging.h"
#include "talk/boardfacts.h"
#include "talk/facts.h"
#include "talk/judgement.h"
#include "talk/levels.h"
#include "talk/moveidea.h"
#include "talk/namednumbers.h"
#include "talk/odds.h"
#include "talk/onboard.h"
#include "talk/openings.h"
#include "talk/optionwords.h"
#include "talk/pages.h"
#include "talk/puzzleorders.h"
#include "talk/settingwords.h"
#include "talk/setupwords.h"
#include "talk/talkengine.h"
#include "talk/typedmove.h"
#include "talk/wordedmove.h"

#include <QRegularExpression>

#include <algorithm>

using mylb::MyCommand;
using std::wstring;

namespace chat {

namespace {

bool isOneWord(wstring const& text) { return text.find(L' ') == wstring::npos; }

// What is typed in some games only.
wstring ownCommandOfGame() {
    if (game().m_pieceType == type_MINE)
        return L"flag e5 \u2013 Set a flag on e5; \"unflag e5\" takes it away";
    return game().m_boardKind == field_SUDOKU ? L"e5=7 \u2013 Put a 7 on e5" : L"";
}

wstring help() {
    wstring text = L"Type a move, the name of a game, a question, or a command:";
    addLine(text, ownCommandOfGame());
    wstring withDot; // they come last
    for (MyCommand const& command : MyCommand::all()) {
        if (!command.isOffered()) continue;
        std::wstringstream line;
        if (command.children.empty())
            line << command.name << L" \u2013 " << command.description;
        else
            command.showShortDescription(line);
        addLine(command.name.starts_with(L'.') ? withDot : text, line.str());
    }
    addLine(text, withDot);
    addLine(text, fact(L"help"));
    return text;
}

wstring why() {
    if (game().m_isPuzzle) return L"I make no moves in a puzzle.";
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (base().m_engine.m_moveNumber == 0 && base().m_engine.m_computerMoveType != mtype_PRE_MOVE)
        return fact(L"last_move"); // and no advice has been given
    GAME_MODE const mode = base().m_mode;
    wstring const page = base().m_engine.why();
    base().setMode(mode);
    wstring answer = howChosen();
    addLine(answer, hasAdvisedLast() ? L"That was my last advice." : fact(L"last_move"));
    QString reasons = QString::fromStdWString(plainText(page));
    if (isSlight(base().m_engine.m_searchValue)) // "Who is winning?" calls that even
        for (STONE const side : {STONE_X, STONE_O})
            reasons.remove(
                QString::fromStdWString(mylb::fillMessage(msg_STRONGER_POSITION, game().getStoneName(side))));
    addLine(answer, reasons.trimmed().toStdWString());
    return answer;
}

wstring fen(wstring const& text) {
    if (mylb::cmpi(text, L"please") == 0) return fen({});
    if (!game().m_offersSetup && (game().m_isPuzzle || !text.empty()))
        return L"A position of " + game().m_displayName + L" can't be set up from a text.";
    if (text.empty() && nuvik::isOnServer()) return game().toFEN();
    if (base().m_pBoard->m_setupState == setup_EDITING)
        return text.empty() ? fenInSetup() : readFenInSetup(text);
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (text.empty()) return game().toFEN();
    if (!game().fromFEN(text))
        return L"That is no position of " + game().m_displayName + L". The game stays as it was.";
    uncoverBoard();
    return L"The position is set up. " + fact(L"turn");
}

// The item of the menu "Players" that the word asks for.
MSGCode playersItem(wstring const& word) {
    auto const is = [&](wstring const& name) { return mylb::cmpi(word, name) == 0; };
    if (is(L"both")) return msg_YOU_PARTNER;
    if (is(L"first") || is(game().getStoneName(STONE_X))) return msg_YOU_COMPUTER;
    if (is(L"second") || is(game().getStoneName(STONE_O))) return msg_COMPUTER_YOU;
    if (!is(L"swap")) return msg_NONE;
    return base().m_pBoard->m_players[STONE_X].kind == player_MAN ? msg_COMPUTER_YOU : msg_YOU_COMPUTER;
}

wstring players(wstring const& side) {
    if (!isOneWord(side)) return {};
    if (side.empty() || game().m_isPuzzle) return fact(L"players");
    MSGCode const item = playersItem(side);
    if (item == msg_NONE)
        return fact(L"sides") + L" " + fact(L"players") +
               (isPerson(STONE_X) && isPerson(STONE_O) ? L"" : L" \"Swap sides\" changes that.");
    if (wstring const reason = whyNoChoice(); !reason.empty()) return reason;
    wstring const missing = nuvik::whyEngineNeeded(game());
    if (!missing.empty() && item != msg_YOU_PARTNER) return missing;
    uncoverBoard();
    base().onCommand(item);
    MyTalkEngine::me->tellNextMove();
    return L"Done. " + fact(L"players");
}

wstring search(wstring const& type) {
    static std::vector<wstring> const TYPES{L"alphabeta", L"negascout", L"mtdf"}; // as m_searchType counts
    if (!isOneWord(type)) return {};
    if (auto const chosen = std::ranges::find(TYPES, mylb::lowerCase(type)); chosen != TYPES.end()) {
        if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
        game().m_searchType = int(chosen - TYPES.begin());
    } else if (!type.empty()) {
        return L"Invalid attribute: search [alphabeta|negascout|mtdf]";
    }
    return L"Search type: " + TYPES[game().m_searchType] + L". Only shogi and xiangqi heed it.";
}

// "forward again", "show the game from the beginning", "go to move 12"
wstring replay(wstring const& words) {
    static std::pair<QRegularExpression, wchar_t const*> const steps[]{
        {QRegularExpression(R"(\b((put|bring) them|where i was)\b)"), L"last"},
        {QRegularExpression(
             R"(\b(next|forwards?|further|redo|undid|undo|took back|taking back|put|not|after all)\b)"),
         L"next"},
        {QRegularExpression(
             R"(\b(start|beginning|first|replay|whole game|game again|through the|move by move|film)\b)"),
         L"first"},
        {QRegularExpression(R"(\b(gone|disappeared|vanished)\b)"), L"next"},
        {QRegularExpression(R"(\b(end|last(?! \w+ moves)|real|newest|latest|present|current)\b)"), L"last"},
        {QRegularExpression(R"(\b(back|previous)\b)"), L"prev"}};
    if (int const move = moveNumberNamedIn(words); move > 0) {
        runCommand(L"first");
        int const turns = game().m_isPuzzle ? move : 2 * move; // of both sides
        return runCommand(L"next " + mylb::intToText(turns)) + L" \"next\" and \"prev\" go on from here.";
    }
    QString const text = QString::fromStdWString(words).toLower();
    static QRegularExpression const lastFew(R"(\blast (\w+) moves\b)"),
        byItself(R"(\b(slowly|by itself|on your own|watch|film|second|play it|play the)\b)");
    if (int const moves = numberCalled(lastFew.match(text).captured(1)); moves > 0)
        return runCommand(L"prev " + mylb::intToText(moves)) + L" \"next\" shows them again, one by one.";
    if (text.contains(byItself))
        return runCommand(L"first") + L" The moves don't run by themselves: say \"next\" for each.";
    for (auto const& [wish, command] : steps)
        if (text.contains(wish)) return runCommand(command) + L" \"next\" and \"prev\" go on from here.";
    return L"Say \"first\", \"prev\", \"next\" or \"last\" to step through the game.";
}

// As when its time is over.
wstring hurry() {
    XEngine& engine = base().m_engine;
    if (!engine.m_busy || nuvik::isOnServer())
        return fact(L"turn") + L" \"Five seconds a move\" makes me faster from now on.";
    if (engine.m_pCurrentEngine) return L"I can't hurry " + engine.m_pCurrentEngine->m_name + L".";
    engine.stopSearch();
    MyTalkEngine::me->tellNextMove();
    return L"All right, I take the best I have found.";
}

// As the hint would be, and played at once.
wstring moveForPerson() {
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    if (wstring const reason = nuvik::whyEngineNeeded(game()); !reason.empty()) return reason;
    if (awaitsDice(game())) return fact(L"turn");
    uncoverBoard();
    STONE const side = base().m_engine.m_sideToMove;
    MyTalkEngine::me->tellNextMove(false); // this one is no answer
    base().m_engine.runComputer(mtype_PERMANENT);
    return MyTalkEngine::me->afterSearch([side] {
        MyTalkEngine::me->tellNextMove();
        return L"Played for you: " + lastTurnOf(side) + L".";
    });
}

// A dot before it: what follows tells of a move in words.
wstring play(wstring const& what) {
    if (what.starts_with(L". ")) {
        wstring const answer = playInWords(what.substr(2));
        if (!answer.empty()) MyTalkEngine::me->tellNextMove();
        return answer;
    }
    if (what.empty() && base().m_pBoard->m_setupState == setup_EDITING) return runCommand(L"done");
    return what.empty() ? L"Name a move or a game." : MyTalkEngine::me->playGameOrMove(what);
}

// ----- those with a dot, for the developer

wstring searchRequest(wstring const& request) {
    std::function<wstring()> const solution = nuvik::searchSolution(request);
    return solution ? MyTalkEngine::me->afterSearch(solution) : L"Fail:";
}

wstring reset(wstring const& what) {
    if (what == L"openings") return nuvik::deleteOpening(game()) ? L"Openings deleted" : L"Command fail";
    if (what != L"db") return L"Invalid attribute: .reset [db|openings]";
    if (!nuvik::resetDataBaseData()) return L"Command fail";
    for (BaseGame* const each : std::span(BaseGame::m_pGames, BaseGame::m_totalGames))
        nuvik::forgetOpenings(*each);
    return L"Database content deleted";
}

wstring book(wstring const& state) {
    if (state != L"on" && state != L"off" && !state.empty()) return L"Invalid attribute: .book [on|off]";
    game().m_usePositionBook = state.empty() ? !game().m_usePositionBook : state == L"on";
    return game().m_usePositionBook ? L"Position book is on" : L"Position book is off";
}

bool isSudoku() { return game().m_boardKind == field_SUDOKU; }
bool isForTwo() { return !game().m_isPuzzle; }
bool isDeveloper() { return mylb::MyApplBase::_current->m_dev; }

struct Row {
    wchar_t const *name, *description;
    wstring (*answer)(wstring const& argument); // empty: that is no argument, so the line is no command
    bool (*isOffered)();
};

constexpr Row WITH_ARGUMENT[] = {
    {L"fen", L"Show the position as text; with a text, set it up", fen,
     [] { return game().m_offersSetup || isForTwo(); }},
    {L"level", L"Show the level; with a number, + or -, change it",
     [](wstring const& wanted) { return isOneWord(wanted) ? changeLevel(wanted) : wstring(); }, hasLevels},
    {L"set",
     L"Change a setting: \"set sound off\", \"set colours wood\", \"set size 9x9\", \"set time 5 minutes\"",
     changeSetting, [] { return true; }},
    {L"option", L"Choose an option of the game under Game, Properties, as in \"option komi 6.5\"",
     chooseOption, [] { return game().getGameMenu() != nullptr; }},
    {L"flip", L"Show the board from the other side", turnBoard, [] { return true; }},
    {L"replay", L"Step through the game: forward, back, to its start or its end", replay,
     [] { return true; }},
    {L"players", L"Show who is a person; with first, second, both or swap, choose your side", players,
     isForTwo},
    {L"search", L"Show the type of search; with alphabeta, negascout or mtdf, choose it", search,
     [] { return game().m_gameCode == game_SHOGI || game().m_gameCode == game_XIANGQI; }},
    {L"opening", L"Begin a game with an opening of the book, as in \"opening Sicilian\"", playOpening,
     [] { return game().isOpenings(); }},
    {L"odds", L"Give a head start, as in \"odds your queen\"", giveOdds,
     [] { return game().m_gameCode == game_CHESS; }},
    {L"place", L"In set-up, put pieces down, as in \"place white king g1\"; alone, those of a new game",
     placeAsTold, [] { return game().m_offersSetup; }},
    {L"remove", L"In set-up, take pieces off, as in \"remove black pawns\"", removeAsTold,
     [] { return game().m_offersSetup; }},
    {L"fill", L"Enter the next digit, or those that you name, as in \"fill in the 7s\"", fillIn, isSudoku},
    {L"erase", L"Take out digits of yours, as in \"erase e5\" or \"erase the wrong ones\"", erase, isSudoku},
    {L"sweep", L"Open what is surely safe; with flags, mark what is surely a mine", sweep,
     [] { return game().m_pieceType == type_MINE; }},
    {L"play", L"Play the game or the move that follows", play, [] { return true; }},
    {L".asearch", L"Set up a position request and search it", searchRequest, isDeveloper},
    {L".select", L"Set up a position request and show where its second cell's piece can go",
     [](wstring const& request) { return nuvik::selectCells(request, 1); }, isDeveloper},
    {L".reset", L"With db, empty openings, quotations and weights; with openings, those of this game", reset,
     isDeveloper},
    {L".book", L"Switch the counting of positions for this game, or turn it on or off", book, isDeveloper}};

void add(Row const& row) {
    auto const answer = [&row](std::wstringstream& out, std::vector<wstring> const& words) {
        wstring argument;
        for (wstring const& word : words) append(argument, L" ", word);
        wstring const reason = row.name[0] == L'.' ? whyNotNow() : L"";
        out << (reason.empty() ? row.answer(argument) : reason);
    };
    MyCommand::add({.name = row.name,
                    .description = row.description,
                    .action = [answer](std::wstringstream& out) { answer(out, {}); },
                    .actionWithAttributes = answer,
                    .isOffered = row.isOffered});
}

// As far as it goes.
wstring repeat(MyCommand const& step, int times) {
    wstring answer;
    for (int i = 0; i < times; ++i) {
        int const before = base().m_engine.m_moveNumber;
        std::wstringstream out;
        step.action(out);
        if (i > 0 && base().m_engine.m_moveNumber == before) break;
        answer = out.str();
    }
    return answer;
}

MyCommand const* findCommand(wstring const& name) {
    auto const found = std::ranges::find_if(
        MyCommand::all(), [&](MyCommand const& command) { return mylb::cmpi(command.name, name) == 0; });
    return found == MyCommand::all().end() ? nullptr : &*found;
}

} // namespace

void addCommand(wstring name, wstring description, std::function<wstring()> answer,
                std::function<bool()> isOffered) {
    if (findCommand(name)) return; // the first of a name holds
    MyCommand::add({.name = std::move(name),
                    .description = std::move(description),
                    .action = [answer = std::move(answer)](std::wstringstream& out) { out << answer(); },
                    .isOffered = std::move(isOffered)});
}

void addGameCommands() {
    mylb::addLogCommand({L"show", L"Show the log", [](std::wstringstream& out) {
                             MyEnv::pMe->showLog();
                             out << L"Log viewer";
                         }});
    addCommand(L"help", L"List the commands", help);
    addCommand(L"rule", L"Tell the rules of the game", [] { return fact(L"rules"); });
    addCommand(L"goal", L"Tell how the game is won", [] { return fact(L"goal"); });
    addCommand(L"why", L"Explain the computer's last move", why, isForTwo);
    addCommand(L"hurry", L"End the computer's thinking with the best move found", hurry, isForTwo);
    addCommand(L"move for me", L"Let the computer make your move", moveForPerson,
               [] { return game().m_computerMayMove; });
    addCommand(L"step", L"Play the next move on the way to the solution", stepOn,
               [] { return game().m_isPuzzle && !isSudoku(); });
    addCommand(L"shuffle", L"Shuffle the tiles", shuffleTiles,
               [] { return game().m_isPuzzle && game().m_showTags; });
    addCommand(L"calendar", L"Show the calendar", [] {
        MyEnv::pMe->showCalendar();
        return L"Here is the calendar.";
    });
    for (Row const& row : WITH_ARGUMENT) add(row);
}

wstring runCommand(wstring const& line) {
    std::wstringstream out;
    MyCommand const* const whole = findCommand(line); // its name may have several words
    MyCommand const* const first = findCommand(line.substr(0, line.find(L' ')));
    auto const [step, times] = mylb::splitByCommandArgument(line); // "undo 3"
    bool const isRepeated = (step == L"undo" || step == L"prev" || step == L"next" || step == L"step") &&
                            mylb::toInt(times) > 0 && times == mylb::intToText(mylb::toInt(times));
    if (whole && whole->action)
        whole->action(out);
    else if (first && first->action && isRepeated)
        out << repeat(*first, mylb::toInt(times));
    else if (first && (first->actionWithAttributes || (!first->children.empty() && isOneWord(times))))
        MyCommand::execute(out, line);

    wstring answer = out.str();
    mylb::replacein(answer, MyCommand::eol, L"\n");
    std::ranges::replace(answer, L'\n', NEW_LINE);
    return mylb::trim(answer);
}

wstring whyNoChoice() {
    if (nuvik::isOnServer()) return nuvik::serverRefusal() + L".";
    if (!base().m_pBoard->isManPlaying()) return L"Not while two computers play. \"cancel\" ends their game.";
    return base().m_engine.m_busy ? L"Not while I'm thinking." : L"";
}

wstring whyNotNow() {
    if (wstring const reason = whyNoChoice(); !reason.empty()) return reason;
    if (base().m_pBoard->m_setupState == setup_EDITING)
        return L"Not while a position is being set up. End that with \"done\" or \"cancel\".";
    return {};
}

} // namespace chat
