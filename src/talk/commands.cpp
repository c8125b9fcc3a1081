#include "talk/commands.h"

#include "base/applbase.h"
#include "base/command.h"
#include "base/messages.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/files/gamepos.h"
#include "core/game/sidenames.h"
#include "core/play/missingengine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/openings.h"
#include "talk/answer.h"
#include "talk/facts.h"
#include "talk/pages.h"
#include "talk/talkengine.h"
#include "talk/typedmove.h"

#include <algorithm>

using mylb::MyCommand;
using std::wstring;

namespace chat {

namespace {

XBase& base() { return *XBase::me(); }
BaseGame& game() { return *base().m_pGame; }

bool isOneWord(wstring const& text) { return text.find(L' ') == wstring::npos; }

wstring help() {
    wstring text = L"Type a move, the name of a game, a question, or a command:";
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
    GAME_MODE const mode = base().m_mode;
    wstring const page = base().m_engine.why();
    base().setMode(mode);
    XEngine const& engine = base().m_engine;
    bool const isAdvice =
        engine.m_computerMoveType == mtype_PRE_MOVE && (engine.m_nodeCount > 0 || game().m_pOpening);
    return fact(L"last_move") + NEW_LINE + (isAdvice ? L"About my last advice: " : L"") + plainText(page);
}

wstring fen(wstring const& text) {
    if (!game().m_offersSetup && (game().m_isPuzzle || !text.empty()))
        return L"A position of " + game().m_displayName + L" can't be set up from a text.";
    if (text.empty() && nuvik::isOnServer()) return game().toFEN();
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (text.empty()) return game().toFEN();
    if (!game().fromFEN(text))
        return L"That is no position of " + game().m_displayName + L". The game stays as it was.";
    uncoverBoard();
    return L"The position is set up. " + fact(L"turn");
}

wstring level(wstring const& wanted) {
    if (!isOneWord(wanted)) return {};
    if (wanted.empty() || !game().m_computerMayMove) return fact(L"level");
    bool const isStep = wanted == L"+" || wanted == L"-";
    bool const isNumber = std::ranges::any_of(wanted, mylb::isDigit);
    if (!isStep && !isNumber) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;

    int const count = game().levelCount();
    int const now = std::min(game().m_computerLevel + 1, count);
    int const number = !isStep ? mylb::toInt(wanted) : wanted == L"+" ? now + 1 : now - 1;
    bool const exists = number >= 1 && number <= count && (isStep || wanted == mylb::intToText(number));
    if (!exists || !game().setLevel(number - 1))
        return L"My levels go from 1 to " + mylb::intToText(count) + L". " + fact(L"level");
    base().setMenuItems();
    return L"Done. " + fact(L"level");
}

// The item of the menu "Players" that the word asks for.
MSGCode playersItem(wstring const& word) {
    auto const is = [&](wstring const& name) { return mylb::cmpi(word, name) == 0; };
    auto const isSide = [&](STONE side) {
        return is(game().getStoneName(side)) || is(nuvik::nameInTexts(game(), side));
    };
    if (is(L"both")) return msg_YOU_PARTNER;
    if (is(L"first") || isSide(STONE_X)) return msg_YOU_COMPUTER;
    if (is(L"second") || isSide(STONE_O)) return msg_COMPUTER_YOU;
    auto const& sides = base().m_pBoard->m_players;
    if (!is(L"swap") || sides[STONE_X].kind == sides[STONE_O].kind) return msg_NONE;
    return sides[STONE_X].kind == player_MAN ? msg_COMPUTER_YOU : msg_YOU_COMPUTER;
}

wstring players(wstring const& side) {
    if (!isOneWord(side)) return {};
    if (side.empty() || game().m_isPuzzle) return fact(L"players");
    MSGCode const item = playersItem(side);
    if (item == msg_NONE)
        return L"The sides here are " + game().getStoneName(STONE_X) + L" and " +
               game().getStoneName(STONE_O) + L". " + fact(L"players");
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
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

wstring play(wstring const& what) {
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
    {L"level", L"Show the level; with a number, + or -, change it", level,
     [] { return game().m_computerMayMove; }},
    {L"players", L"Show who is a person; with first, second, both or swap, choose your side", players,
     isForTwo},
    {L"search", L"Show the type of search; with alphabeta, negascout or mtdf, choose it", search,
     [] { return game().m_gameCode == game_SHOGI || game().m_gameCode == game_XIANGQI; }},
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
    if (whole && whole->action)
        whole->action(out);
    else if (first && (first->actionWithAttributes || !first->children.empty()))
        MyCommand::execute(out, line);

    wstring answer = out.str();
    mylb::replacein(answer, MyCommand::eol, L"\n");
    std::ranges::replace(answer, L'\n', NEW_LINE);
    return mylb::trim(answer);
}

wstring whyNotNow() {
    if (nuvik::isOnServer()) return nuvik::serverRefusal() + L".";
    if (!base().m_pBoard->isManPlaying()) return L"Not while two computers play. \"cancel\" ends their game.";
    if (base().m_engine.m_busy) return L"Not while I'm thinking.";
    if (base().m_pBoard->m_setupState == setup_EDITING)
        return L"Not while a position is being set up. End that with \"done\" or \"cancel\".";
    return {};
}

} // namespace chat
