#include "app/pickers/towercelledit.h"
#include "app/testwindow.h"
#include "wide.h"

#include <doctest/doctest.h>

TEST_CASE_FIXTURE(TestWindow, "a tower is built by hand, played with, and there again after taking back") {
    base.setGameForCode(GAME_CODE(299));
    base.m_pBoard->setSetupMode(setup_EDITING);
    base.m_pBoard->setBoardTo(STONE_FREE);
    auto const press = [&](char const* button) {
        window->findChild<TowerCellEdit*>()->findChild<QPushButton*>(button)->click();
    };
    click(L"c3");
    press("cmdAddBlackKing");
    press("cmdAddWhiteCheckers");
    CELL const& c3 = *cell(L"c3");
    CHECK(c3.m_stone == STONE_O);
    CHECK(c3.m_type == type_KING);
    CHECK(c3.m_towerBelow == 1);
    CHECK(c3.m_towerColours == 2);
    CHECK(c3.m_towerKings == 2);
    press("cmdAddBlackCheckers");
    press("cmdDelete");
    CHECK(c3.m_towerColours == 2);

    click(L"b2");
    press("cmdAddWhiteKing");
    press("cmdDelete");
    CHECK(cell(L"b2")->isFree());
    press("cmdAddWhiteCheckers");
    click(L"h8");
    press("cmdAddBlackCheckers");
    REQUIRE(base.m_pBoard->setSetupMode(setup_PLAYED));
    CHECK(base.m_pGame->m_gameSetup == L"c3xO");
    press("cmdClear"); // too late: the game goes on
    CHECK(cell(L"h8")->m_stone == STONE_O);

    move(L"b2", L"d4");
    CHECK(c3.m_stone == STONE_X);
    CHECK(cell(L"d4")->m_towerKings == 1);
    window->prev();
    CHECK(c3.m_stone == STONE_O);
    CHECK(c3.m_towerBelow == 1);
}
