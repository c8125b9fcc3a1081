// Beside BaseGame, for the games in which a king can be in check.
#pragma once
#include "core/board/codes.h"

class WithCheck {
public:
    virtual bool isInCheck(STONE side) const = 0; // outside the search and the set-up

protected:
    ~WithCheck() = default;
};
