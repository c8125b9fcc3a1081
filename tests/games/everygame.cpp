// What holds for every game and puzzle, at each of its sizes and with each choice of its menu: played at
// random from a seed, by the ordinary road. NUVIK_GAME=Isola plays only those whose name holds that text.
#include "base/random.h"
#include "base/text.h"
#include "core/files/gameaside.h"
#include "core/files/gamefile.h"
#include "program.h"
#include "wide.h"

#include <QTemporaryDir>
#include <doctest/doctest.h>

#include <cmath>
#include <cstdlib>
#include <map>
#include <set>

namespace {

using Cells = std::pair<int, int>;
using Move = std::tuple<int, int, STONE_TYPE>; // with what is dropped, or promoted to

bool isDrop(XMove const& move) { return move.from < 0 && XEngine::pMe->m_pGame->m_dropsFromHand; }

bool hasRivals(XMove const& move, std::vector<XMove> const& legal) {
    auto const sameCells = [&](XMove const& other) { return other.from == move.from && other.to == move.to; };
    return std::ranges::count_if(legal, sameCells) > 1;
}

// All that tells one position from another.
struct Snapshot {
    std::wstring cells;
    uint64_t key;
    STONE side;
    int moveNumber;
    std::vector<int> tiles;
    std::set<Move> moves;

    explicit Snapshot(Program& p)
        : cells(p.board.saveToString(p.engine.m_sideToMove))
        , key(p.base.m_pGame->getHashKey())
        , side(p.engine.m_sideToMove)
        , moveNumber(p.engine.m_moveNumber) {
        if (p.base.m_pGame->m_showTags)
            for (CELL const& cell : p.board.cells()) tiles.push_back(cell.m_tag);
        if (p.base.m_pGame->m_isEnded) return;
        for (XMove const& move : p.legalMoves()) moves.emplace(move.from, move.to, move.type);
    }
    bool operator==(Snapshot const&) const = default;
};

void checkTrying(Program& p, std::vector<XMove> const& legal) {
    Snapshot const before(p);
    for (XMove const& move : legal) CHECK(p.engine.doMove(mtype_PRE_MOVE, move) != move_INVALID);
    CHECK(Snapshot(p) == before);
}

// The targets marked for a picked piece, or for a stone to be placed, are those of the legal moves.
void checkMarks(Program& p, std::vector<XMove> const& legal) {
    std::map<std::pair<int, STONE_TYPE>, std::set<int>> expected, marked; // by source, or by piece in hand
    for (XMove const& move : legal)
        expected[{move.from, isDrop(move) ? move.type : type_STONE}].insert(move.to);
    for (auto const& [chosen, targets] : expected) {
        auto const [source, dropped] = chosen;
        p.base.m_pGame->onSelectCell(p.board.cell(source), p.engine.m_sideToMove);
        if (dropped) p.base.m_pGame->selectDrops(dropped);
        for (CELL const& cell : p.board.cells())
            if (cell.m_available == available_YES && cell.m_index != source)
                marked[chosen].insert(cell.m_index);
    }
    p.board.clearSelection();
    CHECK(marked == expected);
}

std::vector<MoveNotation> notationsOf(BaseGame const& game) {
    std::vector<MoveNotation> notations{game.getMoveNotation()};
    for (MoveNotation const notation : game.m_otherNotations) {
        if (notation == notation_NONE) break;
        bool const namesNoDrops = notation == notation_AN && game.m_dropsFromHand;
        if (!namesNoDrops) notations.push_back(notation);
    }
    return notations;
}

void checkTexts(Program& p, std::vector<XMove> const& legal) {
    for (MoveNotation const notation : notationsOf(*p.base.m_pGame))
        for (XMove const& move : legal) {
            std::wstring text;
            p.board.toString(text, notation, GAMEMOVE{move.to, move.from, 0, move.type, 0}, L'-');
            XMove read;
            CAPTURE(text);
            CHECK(p.board.fromString(text, notation, read));
            CHECK(Cells(read.from, read.to) == Cells(move.from, move.to));
            if (isDrop(move) || hasRivals(move, legal)) CHECK(read.type == move.type);
        }
}

// Men that wait to be placed are no part of a position that is set up.
bool canBeSetUp(BaseGame const& game) {
    return game.m_offersSetup && game.getStoneInfoText() != mylb::getText(L"in_hand");
}

// The position read from the cells allows no move that isn't legal. (It may know less: castling rights.)
void checkReading(Program& p) {
    BaseGame& game = *p.base.m_pGame;
    if (!canBeSetUp(game)) return;
    Snapshot const before(p);
    game.savePosition(ROOT_LEVEL);
    CHECK(game.isSetupModeDone());
    Snapshot const read(p);
    CHECK(std::includes(before.moves.begin(), before.moves.end(), read.moves.begin(), read.moves.end()));
    CHECK(read.cells == before.cells);
    game.restPosition(ROOT_LEVEL);
    CHECK(Snapshot(p) == before);
}

void checkUndo(Program& p) {
    Snapshot const before(p);
    if (before.moveNumber == 0) return;
    CHECK(p.engine.back(false, 1));
    CHECK(p.engine.m_moveNumber == before.moveNumber - 1);
    CHECK(p.engine.forward(false, 1));
    CHECK(Snapshot(p) == before);
}

// The moves as text bring the same position back.
void checkMoveList(Program& p) {
    Snapshot const before(p);
    BaseGame& game = *p.base.m_pGame;
    MoveNotation const own = game.getMoveNotation();
    for (MoveNotation const notation : notationsOf(game)) {
        game.setMoveNotation(notation);
        std::wstring const moves = p.base.movesToString(true);
        CAPTURE(moves);
        CHECK(p.base.movesFromString(moves, game.m_boardSetup, game.m_gameSetup, notation, true));
        CHECK(p.base.m_errorText == L"");
        CHECK(Snapshot(p) == before);
    }
    game.setMoveNotation(own);
}

// Saved and opened again, with everything that belongs to the moves.
void checkFile(Program& p) {
    if (!p.engine.m_moveNumber) return;
    Snapshot const before(p);
    XMoveH& first = p.engine.m_history[0];
    first.comment = L"good (or\nnot)";
    first.duration = 12.5;
    QTemporaryDir const folder;
    std::wstring const path = folder.filePath("game.nuvik").toStdWString();
    CHECK(nuvik::saveFile(path) == L"");
    p.engine.startNewGame();
    CHECK(nuvik::loadFile(path) == L"");
    CHECK(Snapshot(p) == before);
    CHECK(first.comment == L"good (or not)");
    CHECK(first.duration == 12.5);
}

void checkFen(Program& p) {
    BaseGame& game = *p.base.m_pGame;
    if (!canBeSetUp(game) || game.m_isEnded || p.engine.m_lastResult == move_AGAIN) return;
    Snapshot const before(p);
    std::wstring const fen = game.toFEN();
    CAPTURE(fen);
    CHECK(game.fromFEN(fen));
    CHECK(p.board.saveToString(p.engine.m_sideToMove) == before.cells);
    auto const withoutEnd = [](std::wstring const& text) { return text.substr(0, text.rfind(L' ')); };
    CHECK(withoutEnd(game.toFEN()) == withoutEnd(fen)); // the moves are counted anew
    std::wstring const cells = p.board.saveToString(STONE_X);
    CHECK_FALSE(game.fromFEN(L"?" + fen));
    CHECK(p.board.saveToString(STONE_X) == cells);
    p.play(p.legalMoves().front());
    checkFile(p); // of a game that began there
}

// Saving leaves a position that is being set up as it is, and the file begins the game that "Done" begins.
void checkSetupFile(Program& p) {
    if (!p.base.m_pGame->m_offersSetup) return;
    QTemporaryDir const folder;
    std::wstring const path = folder.filePath("game.nuvik").toStdWString();
    nuvik::GameAside const played = nuvik::takeGame();
    CHECK(p.board.setSetupMode(setup_EDITING));
    Snapshot const edited(p);
    bool const isSaved = nuvik::saveFile(path).empty();
    CHECK(Snapshot(p) == edited);
    CHECK(p.board.setSetupMode(setup_PLAYED) == isSaved);
    if (isSaved) {
        Snapshot const begun(p);
        CHECK(nuvik::loadFile(path) == L"");
        CHECK(Snapshot(p) == begun);
    }
    nuvik::putGame(played);
}

// A hint changes nothing, also in mid-turn, and names a legal move.
void checkHint(Program& p) {
    BaseGame& game = *p.base.m_pGame;
    if (!game.m_ownAdvice && (!game.m_computerMayMove || game.m_useExternalEngine)) return;
    Snapshot const before(p);
    p.engine.m_nodeLimit = 300; // it thinks harder than the opponent
    CHECK(p.base.advise());
    p.engine.m_nodeLimit = 0;
    CHECK(Snapshot(p) == before);
    auto const isAdvised = [&](XMove const& move) {
        return move.from == p.board.m_highlightFrom && move.to == p.board.m_highlightTo;
    };
    if (!game.m_ownAdvice) CHECK(std::ranges::any_of(p.legalMoves(), isAdvised));
    p.board.clearSelection();
}

enum class Hand { program, clicks, drag };

void play(Program& p, XMove const& move, std::vector<XMove> const& legal, Hand hand) {
    bool const asks = !isDrop(move) && (hasRivals(move, legal) || (move.from < 0 && move.type != type_STONE));
    int const before = p.engine.m_moveNumber;
    CELL const *const from = p.board.cell(move.from), *const to = p.board.cell(move.to);
    if (p.board.m_boardKind == field_SUDOKU && to->isFree()) { // the move needs a digit of the footer row
        int index = 0;
        while (!p.base.m_pGame->isValidFooterValue(to, index)) ++index;
        p.click(to);
        p.base.m_pGame->onFooterRowClick(index);
    } else if (hand == Hand::program || asks) {
        p.play(move);
    } else if (hand == Hand::drag && from) {
        p.drag(from, to);
    } else {
        if (isDrop(move)) p.base.m_pGame->selectDrops(move.type);
        if (from && p.board.m_pSelectedFrom != from) p.click(from);
        p.click(to);
        if (p.engine.m_moveNumber == before) p.click(to);
    }
    REQUIRE(p.engine.m_moveNumber > before);
    CHECK(p.engine.m_history[before].to == move.to);
    CHECK(std::isfinite(p.engine.m_history[before].gameValue));
    if (isDrop(move) || hasRivals(move, legal)) CHECK(p.engine.m_history[before].typeTo == move.type);
}

// False: the turn is lost.
bool throwDice(BaseGame& game) {
    for (Dice& dice : game.m_dice) dice.value = mylb::getMyRandValue(6) + 1;
    game.m_diceMode = dice_THROWN;
    game.onNewDiceMode();
    return game.m_diceMode == dice_THROWN;
}

void playAtRandom(Program& p, int most) {
    BaseGame& game = *p.base.m_pGame;
    p.engine.startNewGame();
    if (game.m_isPuzzle && p.legalMoves().empty()) p.click(p.board.cell(0)); // which makes the puzzle
    bool hintedInTurn = false;
    for (int i = 0; i < most && !game.m_isEnded; ++i) {
        bool const isThrow = game.m_diceGame && game.m_diceMode != dice_THROWN; // no move has recorded it yet
        if (isThrow && !throwDice(game)) continue;
        std::vector<XMove> const legal = p.legalMoves();
        if (legal.empty() && game.m_isPuzzle && i > 0) break; // a dead end
        REQUIRE(!legal.empty());
        bool const inTurn =
            i > 0 && p.engine.m_history[p.engine.m_moveNumber - 1].side == p.engine.m_sideToMove;
        if (i % 7 == 0) {
            if (!inTurn) checkReading(p);
            checkTrying(p, legal);
            checkMarks(p, legal);
            checkTexts(p, legal);
            if (!isThrow) checkUndo(p);
        }
        if ((i == 3 && !isThrow) || (inTurn && !std::exchange(hintedInTurn, true))) {
            checkHint(p);
            checkFile(p);
            checkSetupFile(p);
        }
        play(p, legal[mylb::getMyRandValue(int(legal.size()))], legal, Hand(i % 3));
    }
    checkUndo(p);
    checkMoveList(p);
    checkFile(p);
    checkFen(p);
}

// Each choice in turn, and at last the one that was marked.
void playEveryChoice(Program& p, MyMenuP& menu) {
    BaseGame& game = *p.base.m_pGame;
    game.setGameMenu();
    std::vector<MenuItem*> choices, marked;
    for (auto const& item : menu.m_items) {
        bool const isCore = item->m_code == msg_BACK || item->m_code == msg_CANCEL ||
                            item->m_code == item_SIZE || item->m_code == item_MAX_MOVES;
        if (item->m_pSubmenu)
            playEveryChoice(p, *item->m_pSubmenu);
        else if (!isCore)
            (item->m_checked ? marked : choices).push_back(&*item);
    }
    for (MenuItem* const item : choices) {
        CAPTURE(item->m_label);
        p.engine.startNewGame();
        game.onCommand(item->m_code, item);
        if (p.board.m_setupState == setup_EDITING) p.board.setSetupMode(setup_PLAYED);
        playAtRandom(p, 40);
    }
    p.engine.startNewGame();
    for (MenuItem* const item : marked) game.onCommand(item->m_code, item);
}

} // namespace

TEST_CASE("every game, played at random") {
    Program p(Program::ALL);
    p.engine.m_handleEnd = false;
    char const* const only = std::getenv("NUVIK_GAME");
    for (auto const& game : p.games) {
        std::wstring const name = game->m_displayName;
        if (only && name.find(mylb::stdStringToUnicodeString(only)) == name.npos) continue;
        CAPTURE(name);
        p.base.setGame(game.get());
        if (std::vector<XMove> list(MAX_MOVES); game->legalMoves(list.data(), STONE_X) < 0)
            continue; // no rules
        CHECK(game->m_gameYear > 0); // of the first game, too
        game->setLevel(std::min(1, game->m_computerLevel));
        mylb::seedRandom(7);
        for (int const most : {20, 150}) playAtRandom(p, most);
        if (MyMenuP* const menu = game->getGameMenu()) playEveryChoice(p, *menu);
        for (int size = 0; size < game->getTotalSizes(); ++size) {
            if (!game->setSizes(size)) continue;
            CAPTURE(game->m_rows);
            CAPTURE(game->m_cols);
            playAtRandom(p, 80);
        }
    }
}

// NUVIK_MOVES=1000000 plays so many, shared out among the games.
TEST_CASE("every game, played to its ends without a look") {
    Program p;
    p.engine.m_handleEnd = false;
    mylb::seedRandom(11);
    int const share = std::max(qEnvironmentVariableIntValue("NUVIK_MOVES") / int(p.games.size()), 200);
    for (auto const& game : p.games) {
        CAPTURE(game->m_displayName);
        p.base.setGame(game.get());
        for (int played = 0; played < share; ++played) {
            std::vector<XMove> const legal = p.legalMoves();
            if (game->m_isEnded || (legal.empty() && (game->m_isPuzzle || game->m_allowPass))) {
                p.engine.startNewGame();
                game->takesClick();
                continue;
            }
            REQUIRE(!legal.empty());
            MoveCode const code = p.play(legal[mylb::getMyRandValue(int(legal.size()))]);
            REQUIRE((code != move_INVALID || game->m_isPuzzle)); // whose move may want a value
        }
    }
}
