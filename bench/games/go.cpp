// Go: marking the illegal points of a crowded board.
#include "games/settings.h"
#include "measure.h"
#include "selfplay.h"

int main() {
    Program p;
    p.base.setGameForCode(settings::Go.code);
    p.base.m_pGame->setSizes(19, 19);
    openAtRandom(p, 1, 300);
    measure("marking 19 x 19 at move 300, 100 times", [&] {
        for (int i = 0; i < 100; ++i) p.board.clearSelection();
    });
}
