#include "core/diagram/diagram.h"

#include "base/messages.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <cwctype>
#include <map>
#include <span>

using std::wstring;

namespace {

constexpr std::wstring_view ATTRIBUTES[] = {
    L"game",   L"size", L"variant", L"setup", L"x",    L"o",       L"blocked", L"rows",  L"fen",    L"turn",
    L"sketch", L"play", L"pick",    L"move",  L"wins", L"refused", L"arrows",  L"marks", L"labels", L"view"};

STONE_TYPE kindOf(wchar_t capital, BaseGame const& game) {
    if (capital == L'K' && game.m_maxStoneType == type_KING) return type_KING;
    return nuvik::stoneTypeFromChar(capital, game.m_minStoneType);
}

// The rows of playing cells as they are seen: from the top, and each from the left.
std::vector<std::vector<CELL*>> rowsOnScreen(BaseBoard& board, BaseGame const& game) {
    std::map<int, std::vector<CELL*>> byHeight;
    for (CELL& cell : board.cells())
        if (cell.m_row >= game.m_firstRow && (game.m_lastRow < 0 || cell.m_row <= game.m_lastRow))
            byHeight[cell.m_y].push_back(&cell);
    std::vector<std::vector<CELL*>> rows;
    for (auto& [y, row] : byHeight) {
        std::ranges::sort(row, {}, &CELL::m_x);
        rows.push_back(row);
    }
    return rows;
}

// "x3o" is "x...o".
wstring withoutNumbers(wstring const& row) {
    wstring letters;
    size_t free = 0;
    for (wchar_t const letter : row) {
        if (std::iswdigit(letter))
            free = free * 10 + (letter - L'0');
        else
            letters += wstring(std::exchange(free, 0), L'.') + letter;
    }
    return letters + wstring(free, L'.');
}

} // namespace

// Several games may share a key, so the name comes first.
BaseGame* nuvik::findGameByNameOrKey(wstring const& name) {
    BaseGame* byKey = nullptr;
    for (BaseGame* game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        if (mylb::cmpi(mylb::getMessage(game->m_nameCode), name) == 0) return game;
        if (!byKey && game->m_keyName == name) byKey = game;
    }
    return byKey;
}

Diagram::Diagram(mylb::MyTextCommand const& tag, BaseGame const* gameOfPage)
    : m_tag(tag) {
    for (auto const& attribute : tag.m_attributes)
        if (!std::ranges::count(ATTRIBUTES, attribute.m_name))
            fail(L"no such attribute: " + attribute.m_name);
    wstring const* const name = tag.find(L"game");
    BaseGame const* const model = name ? nuvik::findGameByNameOrKey(*name) : gameOfPage;
    if (!model || !Sandbox::knows(model->m_gameCode)) fail(L"no such game");
    if (!m_fault.empty()) return;

    m_sandbox.emplace(model->m_gameCode);
    begin(*model);
    setUp();
    for (wstring const& turn : list(L"play"))
        if (!play(turn)) fail(L"can't be played: " + turn);
    showMoves(list(L"move"), false);
    showMoves(list(L"wins"), true);
    showRefused();
    showRemarks();
    board().resetAnimation();
    board().refresh();
    if (wstring const* const piece = tag.find(L"pick")) pick(*piece);
}

BaseBoard& Diagram::board() { return *m_sandbox->base().m_pBoard; }

// ----- the position

void Diagram::begin(BaseGame const& model) {
    XBase& base = m_sandbox->base();
    BaseGame& game = *base.m_pGame;
    game.m_pieceSet = model.m_pieceSet;
    if (m_tag.m_attributes.empty()) {
        game.setSubCode(model.getSubCode());
        game.setSizes(model.m_rows, model.m_cols);
    }
    if (m_tag.find(L"variant")) game.setSubCode(m_tag.getInt(L"variant"));
    if (wstring const* const size = m_tag.find(L"size")) {
        Words const numbers = mylb::splitByWords(*size, L"x ");
        BoardSize const wanted =
            numbers.size() == 2 ? BoardSize{mylb::toInt(numbers[0]), mylb::toInt(numbers[1])} : BoardSize{};
        game.setSizes(wanted.rows, wanted.cols);
        if (wanted != BoardSize{game.m_rows, game.m_cols}) fail(L"no such size: " + *size);
    }
    wstring const* const given = m_tag.find(L"setup");
    wstring const setup = given ? mylb::searchAndReplace(*given, L";", L",") : L"";
    base.m_engine.startNewGame({}, setup);
    if (game.m_isPuzzle && !game.m_gameSetup.starts_with(setup)) fail(L"the puzzle refuses this setup");

    constexpr int ANY_SIZE = 1000; // so that the cells have their places
    board().setSizes(ANY_SIZE, ANY_SIZE);
}

void Diagram::setUp() {
    XBase& base = m_sandbox->base();
    BaseGame& game = *base.m_pGame;
    wstring const* const fen = m_tag.find(L"fen");
    if (fen && !game.fromFEN(*fen)) fail(L"the game refuses this fen");

    wstring const *const rows = m_tag.find(L"rows"), *const turn = m_tag.find(L"turn");
    bool const hasPieces = rows || m_tag.find(L"x") || m_tag.find(L"o") || m_tag.find(L"blocked");
    if (!hasPieces && !turn) return;
    if (hasPieces) board().setBoardTo(STONE_FREE);
    if (rows) placeRows(*rows);
    placePieces(list(L"x"), STONE_X);
    placePieces(list(L"o"), STONE_O);
    placePieces(list(L"blocked"), STONE_BLOCKED);
    if (turn && *turn != L"x" && *turn != L"o") fail(L"the turn is x or o");

    if (m_tag.find(L"sketch")) {
        for (wchar_t const* attribute : {L"play", L"pick", L"move", L"wins", L"refused"})
            if (m_tag.find(attribute)) fail(wstring(L"a sketch can't have ") + attribute);
        return;
    }
    wstring const position = board().saveToString(turn && *turn == L"o" ? STONE_O : STONE_X);
    base.m_engine.startNewGame(position, m_tag.find(L"setup") ? game.m_gameSetup : L"");
    if (game.m_boardSetup.empty()) fail(L"the game refuses this position; is it a sketch?");
}

void Diagram::placePieces(Words const& pieces, STONE stone) {
    BaseGame const& game = *m_sandbox->base().m_pGame;
    for (wstring const& piece : pieces) {
        bool const namesKind = std::iswupper(piece[0]);
        CELL& place = board().m_cells[cell(piece.substr(namesKind))];
        STONE_TYPE const type = namesKind ? kindOf(piece[0], game) : game.m_minStoneType;
        if (!place.isFree()) fail(L"no room for " + piece);
        if (namesKind && type == type_STONE) fail(L"no such piece: " + piece);
        place.m_stone = stone;
        place.m_type = isSide(stone) ? type : type_STONE;
    }
}

void Diagram::placeRows(wstring const& text) {
    BaseGame const& game = *m_sandbox->base().m_pGame;
    auto const rows = rowsOnScreen(board(), game);
    Words const lines = mylb::splitByWords(text, L"/ ");
    if (lines.size() != rows.size()) return fail(L"the board has " + std::to_wstring(rows.size()) + L" rows");
    for (size_t row = 0; row < rows.size(); ++row) {
        wstring const letters = withoutNumbers(lines[row]);
        if (letters.size() != rows[row].size()) return fail(L"a row of the wrong length: " + lines[row]);
        for (size_t col = 0; col < letters.size(); ++col) {
            CELL& place = *rows[row][col];
            if (letters[col] == L'.') continue;
            bool const hasRoom = place.isFree();
            place.m_type = nuvik::fromChar(game.m_minStoneType, letters[col], place.m_stone);
            if (!hasRoom || place.isFree()) fail(L"a wrong letter in " + lines[row]);
        }
    }
}

// Counted from the centre, "d4" would be four rows down.
static MoveNotation ownNotation(BaseGame const& game) {
    return game.getMoveNotation() == notation_U2R2 ? notation_AN : game.getMoveNotation();
}

bool Diagram::play(wstring const& turn) {
    XBase& base = m_sandbox->base();
    auto const playStep = [&](wstring const& step) {
        return !base.m_pGame->m_isEnded &&
               (base.doMoveFromString(step, ownNotation(*base.m_pGame)) != move_INVALID ||
                base.doMoveFromString(step, notation_AN) != move_INVALID);
    };
    return std::ranges::all_of(mylb::splitByWords(turn, L"/"), playStep);
}

// ----- what is shown on it

// Each is played, and taken back.
void Diagram::showMoves(Words const& turns, bool mustWin) {
    XEngine& engine = m_sandbox->base().m_engine;
    int const before = engine.m_moveNumber;
    STONE const side = engine.m_sideToMove;
    for (wstring const& turn : turns) {
        if (!play(turn)) return fail(L"not legal: " + turn);
        for (int i = before; i < engine.m_moveNumber; ++i)
            if (XMoveH const& step = engine.m_history[i]; step.to >= 0)
                m_arrows.push_back({step.from, step.to});
        bool const endedItself = engine.m_pBoard->lastMove()->side == side;
        if (mustWin && engine.m_lastResult != (endedItself ? move_WIN : move_LOSE))
            fail(L"doesn't win: " + turn);
        engine.back(false, engine.m_moveNumber - before);
    }
}

void Diagram::showRefused() {
    XBase& base = m_sandbox->base();
    std::vector<XMove> const legal = base.m_pGame->legalMoveList(base.m_engine.m_sideToMove);
    for (wstring const& text : list(L"refused")) {
        Arrow const step = arrow(text);
        auto const isStep = [&](XMove const& move) { return move.from == step.from && move.to == step.to; };
        if (std::ranges::any_of(legal, isStep)) fail(L"not refused: " + text);
        m_arrows.push_back({step.from, step.to, true});
    }
}

void Diagram::showRemarks() {
    for (wstring const& text : list(L"arrows")) m_arrows.push_back(arrow(text));
    for (wstring const& name : list(L"marks")) m_marks.push_back(cell(name));
    for (wstring const& text : list(L"labels")) {
        size_t const colon = text.find(L':');
        if (colon == text.npos) fail(L"a label without a colon: " + text);
        m_labels.push_back({cell(text.substr(0, colon)), text.substr(colon + 1)});
    }
    if (wstring const* const view = m_tag.find(L"view")) {
        Arrow const corners = arrow(*view);
        if (corners.from < 0) fail(L"a view has two corners");
        m_view = {corners.from, corners.to};
    }
}

void Diagram::pick(wstring const& name) {
    XBase& base = m_sandbox->base();
    CELL* const piece = name == L"all" ? nullptr : board().cell(cell(name));
    STONE const side = base.m_engine.m_sideToMove;
    if (piece && piece->m_stone != side && !base.m_pGame->hasMove(side, piece, nullptr))
        return fail(L"no piece to pick on " + name);
    board().m_pSelectedFrom = piece;
    base.m_pGame->onSelectCell(piece, side);
    m_showsTargets = true;
}

// ----- reading

Diagram::Words Diagram::list(wchar_t const* attribute) const {
    wstring const* const value = m_tag.find(attribute);
    return value ? mylb::splitByWords(*value, L" ") : Words();
}

// After a fault any cell will do.
int Diagram::cell(wstring const& name) {
    for (MoveNotation const notation : {ownNotation(*m_sandbox->base().m_pGame), notation_AN})
        if (int const index = board().fromString(name, notation, nullptr); index >= 0) return index;
    fail(L"no such cell: " + name);
    return 0;
}

Diagram::Arrow Diagram::arrow(wstring const& text) {
    size_t const dash = text.find(L'-');
    if (dash == text.npos) return {-1, cell(text)};
    return {cell(text.substr(0, dash)), cell(text.substr(dash + 1))};
}

// The first fault is the one that tells.
void Diagram::fail(wstring const& reason) {
    if (m_fault.empty()) m_fault = reason;
}
