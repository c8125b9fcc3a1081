// The moves of a game as text, for the database and for files.
#include "base/logger.h"
#include "base/messages.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/files/replay.h"
#include "core/play/netclient.h"
#include "core/play/replaying.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <climits>
#include <ranges>

namespace {

struct MoveText {
    std::wstring move, comment;
};

// What would end a comment, and what would be taken for such a code. Read in this order, written in the
// other.
constexpr std::pair<wchar_t const*, wchar_t const*> CODES[] = {{L")", L"&#41;"}, {L"&#", L"&#38;#"}};

// "e2-e4@12(good),e7-e5": moves end at a comma outside the comments.
std::vector<MoveText> splitMoves(std::wstring const& text, size_t most = size_t(-1)) {
    std::vector<MoveText> moves(1);
    bool comment = false;
    for (wchar_t const c : text) {
        if (comment ? c == L')' : c == L'(')
            comment = !comment;
        else if (comment)
            moves.back().comment += c;
        else if (c == L',' && moves.size() == most)
            break;
        else if (c == L',')
            moves.emplace_back();
        else if (c >= L' ')
            moves.back().move += c;
    }
    std::erase_if(moves, [](MoveText const& move) { return move.move.empty(); });
    for (MoveText& move : moves)
        for (auto const& [letter, code] : CODES)
            move.comment = mylb::searchAndReplace(move.comment, code, letter);
    return moves;
}

// A time that no move has taken counts as not given: the sum of a game must fit the clocks.
double secondsOfMove(std::wstring const& text) {
    constexpr double LONGEST = INT_MAX / (MAX_HISTORY + 1); // over three weeks
    double const seconds = mylb::toDouble(text);
    return seconds >= 0 && seconds <= LONGEST ? seconds : 0;
}

// In brackets, on one line.
std::wstring commentText(std::wstring comment) {
    if (comment.empty()) return {};
    for (auto const& [letter, code] : CODES | std::views::reverse)
        comment = mylb::searchAndReplace(comment, letter, code);
    std::replace_if(
        comment.begin(), comment.end(), [](wchar_t c) { return c < L' '; }, L' ');
    return L'(' + comment + L')';
}

} // namespace

std::wstring nuvik::moveList(int count, bool withTimes, wchar_t const* tenthSeparator) {
    XEngine const& engine = *XEngine::pMe;
    std::wstring out;
    for (int i = 0; i < count; ++i) {
        XMoveH const& move = engine.m_history[i];
        if (i) out += i % 10 ? L"," : tenthSeparator;
        engine.m_pBoard->toString(out, engine.m_pGame->getMoveNotation(), move, withTimes, L'-');
        if (withTimes) out += commentText(move.comment);
    }
    return out;
}

std::vector<std::wstring> nuvik::movesAlone(std::wstring const& list, size_t most) {
    std::vector<std::wstring> moves;
    for (MoveText const& text : splitMoves(list, most))
        moves.push_back(mylb::trim(text.move.substr(0, text.move.find(L'@'))));
    return moves;
}

bool nuvik::isCommentedFurther(std::wstring const& list, std::wstring const& before) {
    return std::ranges::equal(splitMoves(list), splitMoves(before), [](MoveText const& a, MoveText const& b) {
        return a.move == b.move && (b.comment.empty() || !a.comment.empty());
    });
}

std::wstring nuvik::movesToRead(std::wstring const& list) {
    constexpr int IN_A_LINE = 6; // left to itself, a line would break at the dash inside a move
    std::wstring out;
    for (int count = 0; std::wstring const& move : movesAlone(list)) {
        if (count) out += count % IN_A_LINE ? L"," : L",\n";
        out += move;
        ++count;
    }
    return out;
}

std::wstring XBase::movesToString(bool withTimes) const {
    int const recorded = std::min(m_engine.m_moveNumber, m_engine.m_historyLength);
    return nuvik::moveList(recorded, withTimes, L",");
}

bool nuvik::isValidMove(BaseGame* game, CELL* from, CELL* to) {
    if (!to) return false;
    if (!from)
        return (game->m_oneCellMovesAccepted || game->m_moveKind != kind_MOVE) && game->isValidMove(from, to);
    STONE const side = XEngine::pMe->m_sideToMove;
    return (from->m_stone == side || game->hasMove(side, from, nullptr)) && game->isValidMove(from, to);
}

bool nuvik::isEqual(GAMEMOVE const& a, XMove const& b) { return a.first == b.to && a.second == b.from; }

MoveCode XBase::doMoveFromString(std::wstring const& text, MoveNotation notation) {
    if (m_engine.m_busy) return move_INVALID; // game and board are the search's
    size_t const at = text.find(L'@');
    std::wstring const name = text.substr(0, at);
    int const before = m_engine.m_moveNumber;
    MoveCode code = playStep(name, notation);
    if (code == move_INVALID && !m_pGame->m_diceGame) { // taking a step back would lose the throw
        // A capture may name every landing: "c3xe5xg7".
        std::vector<std::wstring> const landings = mylb::splitByWords(name, L"x:");
        for (size_t i = 1; i < landings.size() && landings.size() > 2; ++i) {
            bool const isInTurn = i == 1 || code == move_AGAIN;
            code = isInTurn ? playStep(landings[i - 1] + L'x' + landings[i], notation) : move_INVALID;
            if (code == move_INVALID) break;
        }
        if (code == move_INVALID && m_engine.m_moveNumber > before) {
            m_engine.back(false, m_engine.m_moveNumber - before);
            m_engine.m_historyLength = before;
        }
    }
    if (at != text.npos && code != move_INVALID && m_engine.m_moveNumber > 0) {
        XMoveH& played = m_engine.m_history[m_engine.m_moveNumber - 1];
        played.duration = secondsOfMove(text.substr(at + 1));
        m_pGame->m_usedTime[played.side] += played.duration;
    }
    return code;
}

MoveCode XBase::playStep(std::wstring const& text, MoveNotation notation) {
    XMove move;
    if (!m_pBoard->fromString(text, nuvik::checkNotation(text, notation), move)) return move_INVALID;
    CELL* const to = m_pBoard->cell(move.to);
    CELL* const from = m_pBoard->cell(move.from);
    bool const passes = !to && !from;
    if (!passes && !nuvik::isValidMove(m_pGame, from, to)) return move_INVALID;
    m_engine.m_chosenType = move.type;
    m_pGame->beforeMove(mtype_PERMANENT);
    MoveCode const code = m_pGame->doMove(to, from);
    m_engine.m_chosenType = type_STONE; // also of a refused move
    return code;
}

bool XBase::movesFromString(std::wstring moves, std::wstring boardSetup, std::wstring gameSetup,
                            MoveNotation notation, bool restart,
                            std::map<int, std::wstring> const* comments) {
    if (nuvik::refusedOnServer()) return false;
    m_engine.interrupt();
    Replaying const silent(m_engine, false);
    m_errorText.clear();

    if (restart) {
        if (!gameSetup.empty()) mylb::Logger::me().println(L"movesFromString>Set gamesetup:", gameSetup);
        bool const setUp = !boardSetup.empty();
        m_engine.startNewGame(std::move(boardSetup), std::move(gameSetup));
        if (setUp && m_pGame->m_boardSetup.empty()) m_errorText = mylb::getMessage(msg_INVALID_SETUP);
    }

    std::vector<MoveNotation> notations{notation};
    for (MoveNotation const other : m_pGame->m_otherNotations) {
        if (other == notation_NONE) break;
        if (other != notation) notations.push_back(other);
    }
    std::vector<MoveText> const list = splitMoves(moves);
    int const mostMoves = m_pGame->m_maxMoves;
    int64_t const mostSeconds = m_pGame->m_gameTimeLimit;
    int halfMove = 0;
    for (MoveText const& move : list) {
        if (!m_errorText.empty()) break;
        // A limit that was set later may end the game, but loses no move.
        bool const isLast = &move == &list.back();
        m_pGame->m_maxMoves = isLast ? mostMoves : UNLIMITED_MOVES;
        m_pGame->m_gameTimeLimit = isLast ? mostSeconds : 0;
        int const before = m_engine.m_moveNumber;
        MoveCode code = move_INVALID;
        for (MoveNotation const tried : notations)
            if (code == move_INVALID && !m_pGame->m_isEnded) code = doMoveFromString(move.move, tried);
        if (code == move_INVALID || m_engine.m_moveNumber == before) {
            m_errorText = L"Invalid move: # " + std::to_wstring(before + 1) + L" " + move.move;
            continue;
        }
        XMoveH& played = m_engine.m_history[m_engine.m_moveNumber - 1];
        if (move.move.find(L'@') == move.move.npos) played.duration = 0; // nobody thought about it now
        played.comment = move.comment;
        if (comments && played.comment.empty())
            if (auto const found = comments->find(halfMove); found != comments->end())
                played.comment = found->second;
        ++halfMove;
    }
    m_pGame->m_maxMoves = mostMoves;
    m_pGame->m_gameTimeLimit = mostSeconds;
    if (!m_errorText.empty()) mylb::Logger::me().println(m_pGame->m_displayName, L": ", m_errorText);

    m_pBoard->refresh();
    return m_errorText.empty();
}
