// What the games of the family share as games: start, marks, set-up, and the words for a repetition.
#pragma once

#include "base/messages.h"
#include "core/kinds/skippinggame.h"
#include "games/tafl/position.h"

#include <algorithm>

template<class Position>
class TaflGame : public SteppingGame<Position> {
public:
    explicit TaflGame(GameSettings const& settings)
        : SteppingGame<Position>(settings) {
        this->m_availableMarkFlags = show_FREE_TARGETS | show_OCCUPIED_TARGETS;
        this->m_showsCaptures = true;
    }

    void onBegin(bool) override {
        m_field = TaflField(rules());
        if (m_field.rules.size <= 9)
            this->setBeam({90, 80, 70, 60, 50, 40, 35, 30, 25, 20, 15, 10, 2});
        else
            this->setBeam({70, 60, 50, 40, 30, 30, 25, 22, 21, 20, 15, 10, 2});
        this->startFrom(Position(&m_field));
        if (!m_hasThrone) return;
        for (int const cell : m_field.board->m_all - m_field.pieceTargets)
            this->m_pBoard->m_cells[cell].m_mark = 1;
    }

    wchar_t const* refusalText(CELL const& from, CELL const& to) const override {
        return this->position().targets(from.m_index).has(to.m_index) ? L"tafl_repetition" : nullptr;
    }

    STONE_TYPE getSwitchTypeSetupMode(STONE side) const override {
        return side == m_field.defenders ? type_CHESS_KING : type_PAWN;
    }
    STONE_TYPE nextTypeInSetupMode(STONE side, STONE_TYPE type) const override {
        return type == type_PAWN ? getSwitchTypeSetupMode(side) : type_PAWN;
    }

protected:
    virtual TaflRules rules() const = 0; // for the size and the variant in force

    wchar_t const* setupFault(Position const& position, STONE) const override {
        using Set = TaflField::Set;
        auto const isKing = [](CELL const& cell) {
            return isSide(cell.m_stone) && cell.m_type == type_CHESS_KING;
        };
        if (std::ranges::count_if(this->m_pBoard->cells(), isKing) > 1) return L"tafl_kings";
        if (position.king < 0) return L"tafl_no_king";
        if (m_hasThrone && position.occupied().has(m_field.throne) && position.king != m_field.throne)
            return L"tafl_throne";
        if (m_hasThrone && !(position.occupied() - m_field.pieceTargets - Set::of(position.king)).empty())
            return L"tafl_corner";
        for (STONE const side : {STONE_X, STONE_O}) {
            int const spare = side == m_field.attackers ? m_field.rules.layout->spareAttackers : 0;
            if (position.men[side].count() > m_field.start[side].count() + spare) return L"tafl_too_many";
        }
        return m_field.escapes.has(position.king) ? L"setup_over" : nullptr;
    }

    std::wstring whyEnded(MoveCode code, STONE mover) const override {
        if (code == move_NULL) return mylb::getText(L"tafl_too_long");
        return mylb::getText(mover == m_field.defenders ? L"tafl_escaped" : L"tafl_captured");
    }

    TaflField m_field;
    bool m_hasThrone = true;
};

// The weights of the family; each game names those that it has.
struct TaflWeights {
    double openEdges = 20000;
    double stones = 900;
    double closedCells = 14;  // free cells beside a side's pieces
    double kingFreedom = 120; // free less closed sides of the king
    double kingMoves = 180;
    double badLines = 400, goodLines = 100; // for the king: rows and columns, by the attackers on them
    double emptyLines = 0;
    double killerLines = 0; // empty ones that the king can reach
    double isolated = 20;   // attackers without a friend on a diagonal
    double attackerPlace = 20, kingPlace = 0;
};
