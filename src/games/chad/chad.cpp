#include "games/chad/chad.h"

#include "base/text.h"
#include "games/chess/chess.h"
#include "games/settings.h"

using namespace chad;

Chad::Chad()
    : PositionGame(settings::Chad) {
    nuvik::showAsChess(*this);
    m_noMoveCode = move_NULL;
    setBeam({50, 50, 40, 40, 40, 30, 30, 8, 4, 2});
    addWeight(L"Total rooks", m_weights.rooks);
    addWeight(L"Total queens", m_weights.queens);
    addWeight(L"Total rooks on border", m_weights.rooksOnWall);
    addWeight(L"Total queens on border", m_weights.queensOnWall);
}

void Chad::onNewPosition() {
    for (int const cell : wallOf(STONE_X) | wallOf(STONE_O)) m_pBoard->m_cells[cell].m_mark = 1;
}

// ----- what a position is worth

double Chad::eval(Pieces const& pieces, STONE side) const {
    auto const share = [&](STONE owner) {
        Cells const queens = pieces.all[owner] & pieces.queens,
                    rooks = pieces.all[owner] - queens - pieces.kings;
        Cells const& wall = wallOf(otherSide(owner));
        return m_weights.rooks * rooks.count() + m_weights.rooksOnWall * (rooks & wall).count() +
               m_weights.queens * queens.count() + m_weights.queensOnWall * (queens & wall).count();
    };
    return share(side) - share(otherSide(side));
}

// For the side to move, which goes on taking as long as that pays.
double Chad::qsearch(Pieces const& pieces, STONE side, int depth, double alpha, double beta) const {
    double const standing = eval(pieces, side);
    if (depth == 0 || standing >= beta) return standing;
    double best = std::max(standing, alpha);
    XMove captures[MOST_ANSWERS];
    for (XMove const& move :
         std::span(captures, pieces.movesTo(pieces.all[otherSide(side)], side, captures))) {
        best = std::max(best, -qsearch(pieces.after(side, move), otherSide(side), depth - 1, -beta, -best));
        if (best >= beta) break;
    }
    return best;
}

double Chad::judge(STONE side, ChadPosition const& before, ChadPosition const& after, XMove move) {
    constexpr int CAPTURE_DEPTH = 5;
    if (before.stone(move.to) == STONE_FREE) return eval(after, side);
    return -qsearch(after, otherSide(side), CAPTURE_DEPTH, -WIN_VALUE, WIN_VALUE);
}

// ----- set-up

wchar_t const* Chad::setupFault(ChadPosition const& position, STONE toMove) const {
    if (!ChadPosition().read(*m_pBoard)) return L"setup_chad_pieces";
    for (STONE const side : {STONE_X, STONE_O}) {
        Cells const kings = position.kings & position.all[side];
        if (kings.count() != 1) return L"setup_kings";
        if (!castleOf(side).has(kings.first())) return L"setup_chad_castle";
    }
    if (position.isInCheck(otherSide(toMove))) return L"setup_in_check";
    return position.moves(toMove, s_moves) ? nullptr : L"setup_over";
}

// The other pieces of chess are read, too, so that the person is told what is wrong with them.
bool Chad::fromFEN(std::wstring const& text, FenProperties const* properties) {
    FenProperties fen = fenLetters(properties);
    for (auto const& [letter, type] :
         {std::pair{L'P', type_PAWN}, {L'B', type_BISHOP}, {L'N', type_KNIGHT}}) {
        fen.addToX(letter, type);
        fen.addToO(mylb::lowerCase(letter), type);
    }
    return BaseGame::fromFEN(text, &fen);
}
