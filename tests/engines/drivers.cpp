// What the drivers say to the scripted engine, and what becomes of its faults.
#include "engines/hosted.h"

using namespace std::chrono_literals;

TEST_CASE("each protocol tells the whole game") {
    struct Case {
        GameSettings const& game;
        wchar_t const *protocol, *arguments;
        char const *moves, *heard, *answer;
    };
    Case const cases[] = {
        {settings::Chess, L"uci", L"e7e5", "e2e4",
         "RNBQKBNR w KQkq - 0 1 moves e2e4|go depth 1 movetime 5000|", "e7e5"},
        {settings::Chess, L"winBoard", L"Nf6", "e2e4", "post|usermove e2e4|sd 1|st 5|go|", "g8f6"},
        {settings::Shogi, L"usi", L"3c3d", "7g7f",
         " b - 1 moves 7g7f|go depth 1 btime 0 wtime 0 byoyomi 5000|", "3c3d"},
        {settings::Shogi, L"bonanza", L"3334FU", "7g7f", "new|move 7776FU|limit time 0 5 1|move|", "3c3d"},
        {settings::Shogi, L"bonanza", L"0055KA prompts", "7g7f 3c3d 8h2b+ 3a2b", "move 8822UM|move 3122GI|",
         "B*5e"},
        {settings::Xiangqi, L"ucci", L"h9g7", "h2e2", " moves h2e2|go depth 1 time 5000 movestogo 1|",
         "h9g7"},
        {settings::Stack4, L"nuvikgi", L"e2", "e1", "position fen 9/9/9/9/9/9/9/9/9 B moves e1|", "e2"},
        {settings::RussianCheckers, L"nuvikgi", L"d4b6", "c3d4 b6c5", "position fen W:Bb6,", "d4b6"}};
    Hosted p;
    p.engine.m_moveTimeLimit = 5;
    for (Case const& one : cases) {
        p.begin(one.game);
        p.chooseScript(one.protocol, one.arguments);
        p.playAll(one.moves);
        CHECK(p.answer() == one.answer);
        CHECK_MESSAGE(p.script.hasHeard(one.heard), p.script.heard());
        nuvik::removeFromGame(*p.base.m_pGame->externalEngine());
    }
}

TEST_CASE("when no legal move comes, one message says why and the game stays as it was") {
    struct Case {
        wchar_t const *protocol, *arguments, *message;
    };
    Case const cases[] = {
        {L"uci", L"not executable", L"can't be started"},
        {L"uci", L"- mute", L"hasn't answered the greeting of the protocol \"uci\""},
        {L"uci", L"<b>(br)", L"has answered \"<b>(br)\", which is no legal move."},
        {L"uci", L"e7e4", L"has answered \"e7e4\", which is no legal move."},
        {L"uci", L"(none)", L"has found no move."},
        {L"uci", L"- dies", L"has ended without an answer. Its last words were \"out of <b>memory</b>\"."},
        {L"uci", L"e7e5 unended", L"has given no answer in 2 seconds."},
        {L"winBoard", L"set up", L"can't play from a position that was set up."},
        {L"bonanza", L"3334FU", L"can't play from a position that was set up."}};
    Hosted p;
    for (Case const& one : cases) {
        std::wstring const arguments = one.arguments;
        CAPTURE(arguments);
        BaseGame& game = p.begin(settings::Chess);
        REQUIRE(game.fromFEN(L"4k3/4p3/8/8/8/8/4P3/4K3 w - - 0 1"));
        p.chooseScript(one.protocol, arguments);
        EngineSession::s_patience = {arguments.ends_with(L"mute") ? 100ms : 1min, 0ms};
        p.engine.m_moveTimeLimit = arguments.ends_with(L"unended") ? 1 : 0;
        if (arguments == L"not executable") game.externalEngine()->m_path = L"/dev/null";
        p.playAll("e2e4");
        p.setPlayers(player_MAN, player_COMPUTER);
        p.think();

        CHECK(p.window.messages.size() == 1);
        std::wstring const said = p.said();
        CHECK_MESSAGE(said.starts_with(std::wstring(L"Script ") + one.message), said);
        CHECK(p.engine.m_historyLength == 1);
        CHECK_FALSE((game.m_isEnded || p.window.busy || p.engine.m_computerToMove));

        ExternalEngine& script = *game.externalEngine();
        REQUIRE(nuvik::chooseEngine(nullptr));
        CHECK(p.engine.startComputer());
        CHECK(p.engine.m_historyLength == 2);
        nuvik::removeFromGame(script);
    }
}

TEST_CASE("a move behind any noise is played") {
    Hosted p;
    for (wchar_t const* const arguments : {L"e2e4 floods", L"e2e4 endless", L"e2e4 bytes"}) {
        p.begin(settings::Chess);
        p.chooseScript(L"uci", arguments);
        CHECK(p.answer() == "e2e4");
        nuvik::removeFromGame(*p.base.m_pGame->externalEngine());
    }
}

TEST_CASE("a take-back stops the engine, and its answer isn't taken for the next one") {
    Hosted p;
    p.begin(settings::Chess);
    p.chooseScript(L"uci", L"e7e5 waits");
    CHECK(EngineProcess::count() == 0);
    p.engine.m_moveTimeLimit = 0;
    p.playAll("e2e4");
    p.engine.runComputer(mtype_PERMANENT);
    p.waitFor([&] { return p.script.hasHeard("go depth 1|"); });
    p.engine.back(false, 1);
    p.playAll("d2d4");
    p.engine.runComputer(mtype_PERMANENT);
    p.waitFor([&] {
        return p.script.hasHeard("d2d4|") && p.script.hasHeard("stop|") && EngineProcess::count() == 1;
    });
    CHECK(p.engine.m_busy);
    CHECK(p.engine.m_moveNumber == 1);
}

TEST_CASE("one process serves every move, and one that is deaf to the end is killed") {
    Hosted p;
    p.begin(settings::Chess);
    p.chooseScript(L"uci", L"e2e4 deaf");
    p.think(mtype_PRE_MOVE);
    CHECK(p.board.m_highlightTo == p.cell(L"e4")->m_index);
    p.answer();
    CHECK(p.script.heard().rfind("uci|") == 0);
    p.base.onStop();
    p.waitFor([] { return EngineProcess::count() == 0; });
}

TEST_CASE("an engine resigns its own game, never the person's") {
    Hosted p;
    BaseGame& game = p.begin(settings::Shogi);
    p.chooseScript(L"usi", L"resign");
    p.think(mtype_PRE_MOVE);
    CHECK_FALSE(game.m_isEnded);
    p.think();
    CHECK(game.m_result == result_O_WON);
}
