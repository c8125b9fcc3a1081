#include "talk/reach.h"

#include "core/game/withcheck.h"
#include "core/notation/movetext.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/gamecopy.h"
#include "talk/namedcells.h"
#include "talk/piecefacts.h"
#include "talk/typedmove.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t MOVES_LISTED = 8;

// Whether the piece that moves could go on to the cell, if an enemy stood there.
bool reaches(XMove const& move, int cell) {
    GameCopy copy;
    STONE const side = copy.engine().m_sideToMove;
    copy.engine().m_chosenType = move.type;
    if (isEnd(copy.game().doMove(copy.board().cell(move.to), copy.board().cell(move.from)))) return false;
    CELL& target = *copy.board().cell(cell);
    if (target.m_stone != otherSide(side)) {
        target.m_stone = otherSide(side);
        target.m_type = type_PAWN;
    }
    return copy.readBoard(side) &&
           std::ranges::any_of(copy.game().legalMoveList(side),
                               [&](XMove const& next) { return next.from == move.to && next.to == cell; });
}

} // namespace

wstring movesReaching(BaseGame const& game, wstring const& question) {
    if (game.m_gameCode != game_CHESS || !whyNoPosition().empty()) return {};
    std::vector<CELL*> const cells = cellsCalledIn(question);
    CELL const* const meant = cells.size() == 1 ? cells[0] : cellMeantIn(question);
    static QRegularExpression const guarding("(guard|protect|defend|cover|save)",
                                             QRegularExpression::CaseInsensitiveOption);
    bool const isOwn = meant && meant->m_stone == game.m_pBoard->sideToMove();
    if (!meant || (cells.empty() && isOwn != QString::fromStdWString(question).contains(guarding))) return {};
    CELL const& cell = *meant;
    STONE const side = game.m_pBoard->sideToMove();
    std::vector<wstring> names;
    for (XMove const& move : movetext::legalMoves(*game.m_pBoard))
        if (move.from != cell.m_index && move.to != cell.m_index && reaches(move, cell.m_index))
            names.push_back(nameOf(*game.m_pBoard, move));
    wstring const aim =
        (cell.m_stone == otherSide(side) ? L"attack " : L"guard ") + cell.toString(game.m_notation);
    return names.empty()
               ? L"No single move of " + sideName(side) + L" could " + aim + L" now."
               : L"To " + aim + L", " + sideName(side) + L" can play: " + listOf(names, MOVES_LISTED) + L".";
}

} // namespace chat
