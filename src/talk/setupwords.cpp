#include "talk/setupwords.h"

#include "base/text.h"
#include "core/diagram/sandbox.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/chessmen.h"

#include <QRegularExpression>

#include <algorithm>
#include <optional>

using std::wstring;

namespace chat {

namespace {

BaseGame& game() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }

void show() {
    board().refresh();
    if (MyEnv::pMe) MyEnv::pMe->refreshControls();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
}

// Nothing: the game has no such piece. "One", "piece" and the like are the piece named before.
std::optional<STONE_TYPE> kindCalled(wstring const& word, STONE_TYPE before) {
    if (game().m_gameCode == game_CHESS) return word == L"one" ? before : chessmanCalled(word);
    if (word != L"king") return word == L"one" ? before : game().m_minStoneType;
    return game().m_maxStoneType == type_KING ? std::optional(type_KING) : std::nullopt;
}

bool canStandOn(CELL const* cell) {
    return cell && cell->m_stone != STONE_OFF_BOARD && cell->m_available != available_NEVER;
}

} // namespace

wstring placeTyped(wstring const& text) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QRegularExpression const order(
        R"(^(please )?((put|place|set|add|insert|stand|i want)\b|(a |the )?(white|black|king|queen|rook|bishop|)"
        R"(knight|pawn)\b)(?!.*\b(remove|delete|away|off|from|wrong|not|gone|missing)\b))",
        ANY_CASE),
        word(R"(\b(?:(king|queen|rook|bishop|knight|pawn|man|disc|disk|stone|checker|piece|one)s?|)"
             R"(([a-z]\d{1,2})|([a-z]+))\b)");
    QString const typed = QString::fromStdWString(text);
    bool const hasManyKinds = game().m_maxStoneType > type_KING && game().m_gameCode != game_CHESS;
    if (hasManyKinds || !typed.contains(order)) return {};

    struct Piece {
        CELL* cell;
        STONE side;
        STONE_TYPE kind;
    };
    std::vector<Piece> pieces;
    STONE side = STONE_FREE;
    std::optional<STONE_TYPE> kind;
    for (auto found = word.globalMatch(typed.toLower()); found.hasNext();) {
        auto const match = found.next();
        wstring const name = match.captured(match.lastCapturedIndex()).toStdWString();
        if (match.lastCapturedIndex() == 1) kind = kindCalled(name, kind.value_or(game().m_minStoneType));
        for (STONE const each : {STONE_X, STONE_O})
            if (mylb::cmpi(game().getStoneName(each), name) == 0) side = each;
        if (match.lastCapturedIndex() != 2) continue;
        CELL* const cell = board().cell(board().fromString(name, game().m_notation, nullptr));
        if (!kind && game().m_gameCode != game_CHESS) kind = game().m_minStoneType; // "black on d3"
        if (!kind || side == STONE_FREE || !canStandOn(cell)) return {};
        pieces.push_back({cell, side, *kind});
    }
    if (pieces.empty()) return {};
    wstring placed;
    for (auto const& [cell, owner, type] : pieces) {
        cell->removePiece();
        cell->m_stone = owner;
        cell->m_type = type;
        append(placed, L", ", cell->toString(game().m_notation));
    }
    show();
    return L"Done. New on the board: " + placed + L".";
}

wstring placeStart() {
    wstring position;
    {
        Sandbox sandbox(game());
        sandbox.base().m_engine.startNewGame();
        position = sandbox.base().m_pBoard->saveToString(STONE_X);
    }
    board().setBoardTo(STONE_FREE);
    board().loadFromString(position);
    board().m_setupSide = STONE_X;
    show();
    return L"Done. The pieces stand as a game begins.";
}

wstring swapPieces() {
    for (CELL& cell : board().cells())
        if (isSide(cell.m_stone)) cell.m_stone = otherSide(cell.m_stone);
    show();
    return L"Done. The pieces have changed sides.";
}

// Tried beside the board, since a game that accepts the position takes it over.
wstring whetherPlayable() {
    wstring const position = board().saveToString(board().sideToMove());
    Sandbox sandbox(game());
    XBase& copy = sandbox.base();
    copy.m_engine.startNewGame();
    copy.m_pBoard->loadFromString(position);
    copy.m_pBoard->m_setupState = setup_EDITING;
    copy.m_pBoard->m_setupSide = position.starts_with(L'x') ? STONE_X : STONE_O;
    if (copy.m_pGame->isSetupModeDone())
        return L"A game can begin from this position: press Done, or type \"done\".";
    wstring const& reason = copy.m_pBoard->m_promptText;
    return L"No game can begin from this position yet" + (reason.empty() ? L"." : L": " + reason + L".");
}

} // namespace chat
