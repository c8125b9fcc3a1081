// A person does things at random moments of a search: nothing breaks, no data race (run under the thread
// sanitizer).
#include "base/random.h"
#include "core/diagram/diagram.h"
#include "program.h"
#include "threadrunner.h"

#include <doctest/doctest.h>

TEST_CASE("new game, take back and other games at random moments of a search") {
    Program p;
    ThreadRunner runner;
    p.engine.m_pRunner = &runner;
    mylb::seedRandom(3);
    int answers = 0;
    for (int round = 0; round < 300; ++round) {
        if (!p.engine.m_busy) { // else game and board belong to the search
            BaseGame& game = *p.games[mylb::getMyRandValue(int(p.games.size()))];
            if (game.m_isPuzzle || game.m_useExternalEngine) continue;
            p.base.setGame(&game);
            game.setLevel(3);
            p.setPlayers(player_MAN, player_COMPUTER);
            if (game.m_isEnded || round % 10 == 0) p.engine.startNewGame();
            std::vector<XMove> const moves = p.legalMoves();
            if (!moves.empty() && p.engine.isOponentHuman())
                p.play(moves[mylb::getMyRandValue(int(moves.size()))]);
            p.engine.startComputer();
        }
        std::this_thread::sleep_for(std::chrono::microseconds(mylb::getMyRandValue(4000)));
        switch (mylb::getMyRandValue(8)) {
        case 0: p.engine.startNewGame(); break;
        case 1: p.engine.undo(true); break;
        case 2: p.engine.back(true, 1); break;
        case 3: p.engine.takeBackAll(true); break;
        case 4: p.engine.toLastMove(); break;
        case 5: p.base.selectMenu(menu_MAIN); break; // the search goes on
        default:
            for (int i = 0; i < 2000 && !runner.poll(); ++i)
                std::this_thread::sleep_for(std::chrono::microseconds(100));
            ++answers;
        }
    }
    CHECK(answers > 30);
    p.engine.interrupt();
    CHECK_FALSE(p.engine.m_busy);
    p.engine.m_pRunner = nullptr;
}

TEST_CASE("texts and set-ups pass the gate while the computer thinks") {
    Program p;
    ThreadRunner runner;
    p.engine.m_pRunner = &runner;
    for (GameSettings const* const game : {&settings::Breakthrough, &settings::Chess}) {
        p.begin(*game);
        p.base.m_pGame->setLevel(p.base.m_pGame->levelCount() - 1);
        std::wstring const fen = p.base.m_pGame->toFEN();
        for (bool const isText : {true, false}) {
            p.engine.m_bookAllowed = false;
            p.engine.advise();
            CHECK(p.base.doMoveFromString(L"a2-a3", notation_AN) == move_INVALID);
            CHECK((isText ? p.base.m_pGame->fromFEN(fen) : p.board.setSetupMode(setup_EDITING)));
            CHECK_FALSE(p.engine.m_busy);
        }
    }
    p.engine.m_pRunner = nullptr;
}

TEST_CASE("diagrams are set up while the computer thinks about the same game") {
    Program p;
    ThreadRunner runner;
    p.engine.m_pRunner = &runner;
    p.base.setGameForCode(settings::Breakthrough.code);
    p.base.m_pGame->setLevel(3);
    p.setPlayers(player_COMPUTER, player_MAN);
    p.engine.startNewGame();
    REQUIRE(p.engine.startComputer());
    do {
        for (wchar_t const* tag : {L"(board play=a2-a3, move=b7-b6)", L"(board game=hexdame)"})
            CHECK(Diagram(mylb::MyTextCommand(tag), p.base.m_pGame).m_fault.empty());
    } while (!runner.poll());
    CHECK(p.engine.m_moveNumber == 1);
    p.engine.m_pRunner = nullptr;
}
