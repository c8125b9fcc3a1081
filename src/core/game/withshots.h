// Beside BaseGame, for the games in which a piece also shoots: it stays, and its target is blocked.
#pragma once

class WithShots {
public:
    virtual bool isShotDue() const = 0; // by the picked piece, in place of a move

protected:
    ~WithShots() = default;
};
