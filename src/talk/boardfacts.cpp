#include "talk/boardfacts.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/board/stonesets.h"
#include "core/game/externalengine.h"
#include "core/play/endreason.h"
#include "core/play/missingengine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/captures.h"
#include "talk/checkersfacts.h"
#include "talk/chessfacts.h"
#include "talk/chessplans.h"
#include "talk/facts.h"
#include "talk/gofacts.h"
#include "talk/hints.h"
#include "talk/judgement.h"
#include "talk/minefacts.h"
#include "talk/morrisfacts.h"
#include "talk/movefacts.h"
#include "talk/moveidea.h"
#include "talk/movejudgement.h"
#include "talk/movesplayed.h"
#include "talk/oldnotation.h"
#include "talk/onboard.h"
#include "talk/openings.h"
#include "talk/othellofacts.h"
#include "talk/pages.h"
#include "talk/piecefacts.h"
#include "talk/pieceworth.h"
#include "talk/puzzlefacts.h"
#include "talk/reach.h"
#include "talk/setupwords.h"
#include "talk/sudokufacts.h"
#include "talk/sudokuhints.h"
#include "talk/turnsback.h"
#include "talk/whereabouts.h"
#include "talk/wordedmove.h"

#include <algorithm>
#include <map>

using mylb::intToText;
using std::wstring;

namespace chat {

namespace {

constexpr int HEXAGONAL = 6; // directions

XEngine& engine() { return XBase::me()->m_engine; }

// On the result card they are no sentences.
wstring asSentence(wstring const& text) { return text.empty() || text.ends_with(L'.') ? text : text + L'.'; }

wstring outcome(BaseGame const& game) {
    if (game.m_isPuzzle) return engine().m_lastResult == move_WIN ? L"You have solved it." : L"";
    if (game.m_result <= result_O_WON)
        return sideName(game.m_result == result_X_WON ? STONE_X : STONE_O) + L" won.";
    return game.m_result == result_DRAW ? L"It is a draw." : asSentence(engine().m_endText);
}

wstring result() {
    wstring text = L"The game is over.";
    append(text, L" ", outcome(game()));
    append(text, L" ", asSentence(plainText(nuvik::whyEnded(engine()))));
    return text;
}

wstring turn(BaseGame const& game) {
    if (wstring const reason = whyNoPlay(); !reason.empty()) return reason;
    if (game.m_isPuzzle) return L"It is your turn: in a puzzle it always is.";
    if (engine().m_busy)
        return L"It is the turn of " + sideName(engine().m_computerSide) + L". I'm thinking.";
    return L"It is the turn of " + sideName(engine().m_sideToMove) +
           (awaitsDice(game) ? L". Type \"roll\" to throw the dice." : L".");
}

wstring state(BaseGame const& game) {
    wstring const reason = whyNoPlay();
    if (!reason.empty()) return reason;
    return L"The game is still going on." + (game.m_isPuzzle ? L"" : L" " + turn(game));
}

wstring players(BaseGame const& game) {
    if (game.m_isPuzzle) return game.m_displayName + L" is for you alone.";
    if (XBase::me()->m_mode == mode_LOBBY) return whyNoPlay();
    if (MyNetClient const* const server = MyNetClient::m_pNetClient)
        return server->getPlayersName(STONE_X) + L" plays White, " + server->getPlayersName(STONE_O) +
               L" Black.";
    if (!isAgainstComputer())
        return isPerson(STONE_X) ? L"People play both sides." : L"Two computers are playing.";
    STONE const own = isPerson(STONE_X) ? STONE_X : STONE_O;
    return L"You play " + game.getStoneName(own) + L", and I play " + game.getStoneName(otherSide(own)) +
           L".";
}

wstring lastMove(BaseGame const& game) {
    if (!board().lastMove()) return L"No move has been made yet.";
    STONE const last = board().lastMove()->side;
    if (game.m_isPuzzle) return L"The last move was " + lastTurnOf(last) + L".";
    wstring const before = lastTurnOf(otherSide(last)), taken = takenByLastTurn();
    wstring text = sideName(last) + L" played " + lastTurnOf(last) + L".";
    if (!taken.empty()) text += (game.m_flipsStones ? L" It turned " : L" It took ") + taken + L".";
    return before.empty()
               ? text
               : text + L" Before that, " + sideName(otherSide(last)) + L" played " + before + L".";
}

wstring moveCount(BaseGame const& game) {
    int const count = engine().m_moveNumber;
    if (count == 0) return lastMove(game);
    return L"Moves made so far" + wstring(game.m_isPuzzle ? L": " : L", by both sides together: ") +
           intToText(count) + L".";
}

// " (pawns 8, knights 2)", where there are such.
wstring kindsOfPieces(STONE side) {
    static constexpr std::pair<STONE_TYPE, wchar_t const*> KINDS[]{
        {type_KING, L"kings"},     {type_PAWN, L"pawns"}, {type_KNIGHT, L"knights"},
        {type_BISHOP, L"bishops"}, {type_ROOK, L"rooks"}, {type_QUEEN, L"queens"}};
    wstring list;
    for (auto const& kind : KINDS) {
        auto const count = std::ranges::count_if(board().cells(), [&](CELL const& cell) {
            return cell.m_stone == side && cell.m_type == kind.first;
        });
        if (count > 0) append(list, L", ", kind.second + (L' ' + intToText(int(count))));
    }
    if (!list.empty()) return L" (" + list + L")";
    return game().m_maxStoneType == type_KING ? L" (no kings)" : L"";
}

wstring pieces(BaseGame const& game) {
    if (wstring const left = leftInPuzzle(game); !left.empty()) return left;
    if (game.m_isPuzzle || game.m_diceGame)
        return L"I keep no count of the pieces in " + game.m_displayName + L".";
    if (engine().m_busy) return whyNoPosition();
    bool const namesKinds = game.m_gameCode == game_CHESS || game.m_maxStoneType == type_KING;
    auto const count = [&](STONE side) {
        return sideName(side) + L" has " + intToText(game.BaseGame::getStoneInfo(side)) +
               (namesKinds ? kindsOfPieces(side) : L"");
    };
    wstring const onBoard = L"Pieces on the board: " + count(STONE_X) + L"; " + count(STONE_O) + L".";
    wstring const others = game.isStoneInfo() ? game.getStoneInfoText() : L""; // "In hand:"
    if (!others.ends_with(L':')) return onBoard;
    return onBoard + L' ' + others + L' ' + sideName(STONE_X) + L' ' + intToText(game.getStoneInfo(STONE_X)) +
           L", " + sideName(STONE_O) + L' ' + intToText(game.getStoneInfo(STONE_O)) + L".";
}

wstring freeCells(BaseGame const& game) {
    if (wstring const left = leftInPuzzle(game); !left.empty()) return left;
    if (engine().m_busy) return whyNoPosition();
    auto const count = std::ranges::count_if(board().cells(), [](CELL const& cell) {
        return cell.isFree() && cell.m_available != available_NEVER;
    });
    return L"Free cells on the board: " + intToText(int(count)) + L".";
}

// The games of rows mark it when it is complete.
wstring lineOfWin(BaseGame const& game) {
    std::vector<wstring> line;
    for (CELL const& cell : board().cells())
        if (unmarked(cell.m_stone) != cell.m_stone) line.push_back(cell.toString(game.m_notation));
    if (!game.m_isEnded || line.empty()) return lastMove(game);
    return result() + L" The row is " + listOf(line, line.size()) + L", and is marked on the board.";
}

// Against the computer, what the person could take back; its own first move is none of that.
wstring nothingToUndo(BaseGame const& game) {
    if (game.m_isPuzzle || !isAgainstComputer() || engine().m_moveNumber == 0) return {};
    STONE const own = isPerson(STONE_X) ? STONE_X : STONE_O;
    return lastTurnOf(own).empty() ? L"You haven't made a move yet." : L"";
}

wstring boardSize(BaseGame const& game) {
    if (game.m_diceGame) return {};
    auto const used = std::ranges::count_if(board().cells(), [](CELL const& cell) {
        return cell.m_stone != STONE_OFF_BOARD && cell.m_available != available_NEVER;
    });
    wstring const board = L"The board of " + game.m_displayName, cells = intToText(int(used));
    if (game.m_dimension == HEXAGONAL) return board + L" has " + cells + L" cells.";
    return board + L" is " + intToText(game.m_cols) + L" by " + intToText(game.m_rows) + L" cells, " + cells +
           (used == game.m_cols * game.m_rows ? L" in all." : L" of them in use.");
}

wstring duration(double time) {
    int const seconds = int(time);
    return (seconds < 60 ? L"" : intToText(seconds / 60) + L" min ") + intToText(seconds % 60) + L" s";
}

wstring timeUsed(BaseGame const& game) {
    if (nuvik::isOnServer()) return L"The chess server keeps the time: its clocks stand beside the board.";
    if (game.m_isPuzzle && XBase::me()->m_engine.m_moveNumber == 0)
        return L"You have made no move yet, and I tell the time only after one.";
    if (game.m_isPuzzle)
        return L"Up to your last move you have used " + duration(game.m_usedTime[0] + game.m_usedTime[1]) +
               L".";
    auto const times = [](double first, double second) {
        return sideName(STONE_X) + L" " + duration(first) + L", " + sideName(STONE_O) + L" " +
               duration(second) + L".";
    };
    wstring const used =
        L"Used up to the last move: " + times(game.m_usedTime[STONE_X], game.m_usedTime[STONE_O]);
    if (game.m_gameTimeLimit < 1) return L"The game has no time limit. " + used;
    auto const left = [&](STONE side) { return std::max(0., game.m_gameTimeLimit - game.m_usedTime[side]); };
    return used + L" Left: " + times(left(STONE_X), left(STONE_O));
}

wstring playingEngine(BaseGame const& game) {
    if (game.m_isPuzzle) return players(game);
    if (ExternalEngine const* const engine = game.externalEngine())
        return engine->m_name + L" plays " + game.m_displayName + L" for me.";
    if (wstring const missing = nuvik::whyEngineNeeded(game); !missing.empty()) return missing;
    return L"I play " + game.m_displayName + L" myself" +
           (game.m_offersEngines ? L"." : L": it takes no other engine.");
}

wstring setupState(BaseGame const& game) {
    return board().m_setupState == setup_EDITING ? whetherPlayable() : state(game);
}

} // namespace

wstring boardFact(wstring const& name, wstring const& question) {
    static std::map<wstring, wstring (*)(BaseGame const&)> const facts{
        {L"game", [](BaseGame const& game) { return game.m_displayName; }},
        {L"turn", turn},
        {L"side to move", [](BaseGame const& game) { return game.getStoneName(board().sideToMove()); }},
        {L"game state", state},
        {L"players", players},
        {L"last_move", lastMove},
        {L"marks", marksOfMoves},
        {L"move_count", moveCount},
        {L"check", check},
        {L"pins", pins},
        {L"opposition", opposition},
        {L"quiet moves", quietMoves},
        {L"times here", timesHere},
        {L"idea", ideaOfLastMove},
        {L"idle pieces", idlePieces},
        {L"own plan", ownPlan},
        {L"forks", forks},
        {L"checks now", checksNow},
        {L"en passant", enPassantNow},
        {L"passed pawns", passedPawns},
        {L"wins at once", winsAtOnce},
        {L"forced win", forcedWin},
        {L"best piece", pieceToMove},
        {L"corners", corners},
        {L"moves of both", movesOfBoth},
        {L"way to king", wayToKing},
        {L"due captures", dueCaptures},
        {L"pieces", pieces},
        {L"taken pieces", takenPieces},
        {L"score of go", scoreOfGo},
        {L"komi", komi},
        {L"mills", mills},
        {L"board size", boardSize},
        {L"time", timeUsed},
        {L"leader", leader},
        {L"material", materialLead},
        {L"plan", plan},
        {L"depth", depth},
        {L"worst move", worstMove},
        {L"own move", lastOwnMove},
        {L"better move", betterThanLast},
        {L"hint", hintOn},
        {L"obstacle", obstacle},
        {L"free cells", freeCells},
        {L"jumps", jumps},
        {L"line", lineOfWin},
        {L"way ahead", wayAhead},
        {L"arrived", arrived},
        {L"nothing to undo", nothingToUndo},
        {L"opening", openingOnBoard},
        {L"book", book},
        {L"book moves", bookMoves},
        {L"engine", playingEngine},
        {L"clicks", clicks},
        {L"setup state", setupState},
        {L"setup check", [](BaseGame const&) { return checksInSetup(); }},
        {L"setup limit", [](BaseGame const&) { return limitOfPieces(); }},
        {L"example piece", [](BaseGame const&) { return examplePiece(); }},
        {L"choosing a piece", [](BaseGame const&) { return choosingAPiece(); }},
        {L"solvable", whetherSolvable},
        {L"next cell", adviceInPuzzle},
        {L"keeper", placeOfKeeper},
        {L"boxes", boxesAndGoals},
        {L"shortest solution", [](BaseGame const& game) { return shortestSolution(game, false); }},
        {L"steps left", [](BaseGame const& game) { return shortestSolution(game, true); }},
        {L"mine safe", safeCells},
        {L"mine mines", mineCells},
        {L"mine guess", mustGuess},
        {L"mine flags", wrongFlags},
        {L"mine hit", fatalClick},
        {L"sudoku givens", givenDigits},
        {L"sudoku entered", enteredDigits},
        {L"sudoku technique", techniqueNeeded}};
    static std::map<wstring, wstring (*)(BaseGame const&, wstring const&)> const aboutWords{
        {L"moves", legalMoves},
        {L"danger", dangers},
        {L"reason", reasonOfLastMove},
        {L"safety", safety},
        {L"weak spots", weakSpots},
        {L"aims", aims},
        {L"hindrance", hindrance},
        {L"castling", castling},
        {L"particular advice", particularAdvice},
        {L"liberties", liberties},
        {L"biggest capture", biggestCapture},
        {L"choice now", choiceNow},
        {L"rule of named", ruleOfNamed},
        {L"named piece", pieceNamedFirst},
        {L"moves reaching", movesReaching},
        {L"told move", judgeToldMove},
        {L"trade", fairnessOf},
        {L"worth", worthOfNamed},
        {L"whereabouts", whereabouts},
        {L"named opening", openingNamedIn},
        {L"moves played", movesPlayed},
        {L"old squares", [](BaseGame const&, wstring const& question) { return oldSquaresIn(question); }},
        {L"turns back", turnsBack},
        {L"place of cell", placeOfCell},
        {L"told moves", [](BaseGame const&, wstring const& question) { return whetherPossible(question); }},
        {L"standing", [](BaseGame const&, wstring const& question) { return whatStandsOn(question); }},
        {L"sudoku digit", nextDigit},
        {L"sudoku cell", nextCell},
        {L"sudoku proof", proofOfDigit},
        {L"sudoku fullest", nearlyComplete},
        {L"sudoku mistakes", mistakes},
        {L"sudoku missing", missingDigits},
        {L"sudoku fitting", digitsOfCell},
        {L"sudoku places", whereDigitFits},
        {L"sudoku standing", whereDigitStands},
        {L"sudoku solution", solutionThere},
        {L"tile place", placeOfTile},
        {L"mine count", countMines},
        {L"mine cell", isCellSafe},
        {L"mine why", whyProved},
        {L"mine risk", riskOfMine}};
    bool const isOfOther = (name.starts_with(L"sudoku") && game().m_boardKind != field_SUDOKU) ||
                           (name.starts_with(L"mine") && game().m_pieceType != type_MINE);
    if (isOfOther)
        return L"That is a question for another puzzle. We are playing " + game().m_displayName + L".";
    if (auto const found = facts.find(name); found != facts.end()) return found->second(game());
    auto const found = aboutWords.find(name);
    return found == aboutWords.end() ? wstring() : found->second(game(), question);
}

bool isPerson(STONE side) {
    return nuvik::isOnServer() || !game().m_computerMayMove || board().m_players[side].kind == player_MAN;
}

bool isAgainstComputer() { return isPerson(STONE_X) != isPerson(STONE_O); }

wstring sideName(STONE side) {
    wstring const name = game().getStoneName(side);
    return !isAgainstComputer() ? name : name + (isPerson(side) ? L" (you)" : L" (me)");
}

wstring whyNoPlay() {
    if (XBase::me()->m_mode == mode_LOBBY) return L"No game of the chess server is on the board yet.";
    if (board().m_setupState == setup_EDITING)
        return L"A position is being set up, and " + game().getStoneName(board().sideToMove()) +
               L" is to move first; \"done\" begins the game.";
    return game().m_isEnded ? result() : wstring();
}

wstring whyNoPosition() {
    wstring const reason = whyNoPlay();
    return reason.empty() && engine().m_busy ? L"I'm thinking. Ask me again when I have done." : reason;
}

bool awaitsDice(BaseGame const& game) {
    return game.m_diceGame && !game.m_isEnded && game.m_diceMode != dice_THROWN;
}

wstring lastTurnOf(STONE side) {
    auto const& history = engine().m_history;
    int end = engine().m_moveNumber;
    bool const isAlone = game().m_isPuzzle; // there the sides say nothing
    while (end > 0 && history[end - 1].side != side && !isAlone) --end;
    int begin = std::max(end - 1, 0);
    while (begin > 0 && history[begin - 1].side == side && !isAlone) --begin;
    wstring moves;
    for (int i = begin; i < end; ++i) {
        wstring const move = game().moveAsShown(history[i]);
        append(moves, L", ", move == L"-" ? L"a pass" : move);
    }
    return moves;
}

} // namespace chat
