// The built-in search: what it wins, when it stops, and what its table answers.
#include "base/random.h"
#include "core/search/searchtrace.h"
#include "core/search/transposition.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <QFile>
#include <QTemporaryDir>
#include <QXmlStreamReader>

namespace {

struct Searching : Program {
    void begin(GameSettings const& game, wchar_t const* fen, int level) {
        base.setGameForCode(game.code);
        base.m_pGame->setLevel(level);
        engine.m_moveTimeLimit = 0;
        engine.startNewGame();
        if (fen) REQUIRE(base.m_pGame->fromFEN(fen));
    }

    void playAtRandom(int seed, int count) {
        mylb::seedRandom(seed);
        for (int i = 0; i < count && !base.m_pGame->m_isEnded; ++i) {
            std::vector<XMove> const moves = legalMoves();
            play(moves[mylb::getMyRandValue(int(moves.size()))]);
        }
    }

    // As a search lists them, with what each is worth at first sight.
    std::vector<GAMEMOVE> listMoves() {
        nuvik::resetSearchAttr();
        engine.m_hasActiveMoves = false;
        std::vector<GAMEMOVE> moves(MAX_MOVES);
        moves.resize(std::max(base.m_pGame->getListMoves(moves.data(), engine.m_sideToMove), 0));
        return moves;
    }

    XMove best(int depth) {
        engine.search(depth);
        GAMEMOVE const& move = engine.m_bestLine[ROOT_LEVEL];
        return {move.second, move.first, move.type};
    }
};

} // namespace

TEST_CASE_FIXTURE(Searching, "the computer wins what is won") {
    struct Case {
        GameSettings const& game;
        wchar_t const* fen;
        std::vector<int> levels;
    };
    for (Case const& test : std::initializer_list<Case>{
             {settings::AmericanCheckers, L"B:BK1,K2:WK28", {2, 3, 4, 5, 8}},
             {settings::Chess, L"8/8/8/3k4/8/8/8/R3K3 w", {2, 3, 4}},
             {settings::Chess, L"8/8/8/4k3/8/8/8/K6R w", {2, 3}},
             {settings::Chess, L"7K/8/8/8/3k4/8/8/R7 w", {2, 3}},
             {settings::Chess, L"8/8/2k5/8/8/8/6R1/7K w", {2, 3}},
             {settings::Chess, L"4k3/8/8/8/8/8/8/4K2R w", {2, 3}},
             {settings::Chess, L"8/8/8/4k3/8/8/8/KQ6 w", {2, 3, 4}},
         })
        for (int const level : test.levels) {
            CAPTURE(test.fen);
            CAPTURE(level);
            begin(test.game, test.fen, level);
            while (!base.m_pGame->m_isEnded && engine.m_moveNumber < 100) engine.computer(mtype_PERMANENT);
            CHECK(base.m_pGame->m_result == result_X_WON);
        }
}

// The moves that lose look better there, and fill the beam.
TEST_CASE_FIXTURE(Searching, "nobody is given up who has a move left that doesn't lose") {
    struct Case {
        GameSettings const& game;
        wchar_t const* fen;
        std::wstring safe; // a move, or how all of them begin
    };
    for (Case const& test : std::initializer_list<Case>{
             {settings::Loa, L"8/8/2x3x1/2XXXX2/2xXXx2/2X1xxx1/4XX2/4X3 W", L"c4-e2"},
             {settings::NineMenMorris, L"6x/7/3xX2/x1x1x2/2Xxx2/3x3/3X3 W", L"d1-"},
             {settings::Ataxx, L"xxxxXXX/xxxxXX1/XXxXxXX/XXXxXxX/XxxxxXX/xxxxXXX/xx1xXXX W", L""},
         })
        for (int const level : {1, 2, 3}) {
            CAPTURE(test.fen);
            CAPTURE(level);
            begin(test.game, test.fen, level);
            engine.computer(mtype_PRE_MOVE);
            CHECK(engine.m_searchValue > -WIN_VALUE);
            std::wstring move;
            board.toString(move, notation_AN, engine.m_bestLine[ROOT_LEVEL], L'-');
            CHECK(move.substr(0, test.safe.size()) == test.safe);
        }
}

TEST_CASE_FIXTURE(Searching, "a move gets its share of the game's clock, and never more than its own time") {
    struct Case {
        int perMove, perGame;
        double used, seconds;
    };
    for (Case const& test : std::initializer_list<Case>{{0, 0, 0, 0},
                                                        {5, 0, 0, 5},
                                                        {120, 60, 0, 2},
                                                        {0, 60, 30, 1},
                                                        {1, 600, 0, 1},
                                                        {120, 60, 61, 0.05}}) {
        begin(settings::Amazons, nullptr, 0);
        engine.m_moveTimeLimit = test.perMove;
        base.m_pGame->m_gameTimeLimit = test.perGame;
        base.m_pGame->m_usedTime[engine.m_sideToMove] = test.used;
        CHECK(engine.thinkingTime() == doctest::Approx(test.seconds));
        base.m_pGame->m_gameTimeLimit = 0;
    }
}

TEST_CASE_FIXTURE(Searching, "whatever the search leaves out, its move is the one that a full look finds") {
    for (GameSettings const& game :
         {settings::AmericanCheckers, settings::BrazilianCheckers, settings::ItalianCheckers,
          settings::OssetianCheckers, settings::RussianGiveAwayCheckers, settings::SpanishCheckers,
          settings::ThaiCheckers, settings::Breakthrough, settings::Loa, settings::Othello})
        for (int const seed : {1, 2}) {
            begin(game, nullptr, 0);
            playAtRandom(seed, 16);
            engine.m_rootMargin = 0;
            XMove const usual = best(2);
            double const value = engine.m_searchValue;
            engine.m_rootMargin = WIN_VALUE; // every first move is valued exactly
            CAPTURE(base.m_pGame->m_displayName);
            CHECK(best(2) == usual);
            CHECK(engine.m_searchValue == value);
        }
}

TEST_CASE_FIXTURE(Searching, "of many moves the search looks at those that promise most") {
    begin(settings::Hnefatafl, nullptr, 0);
    engine.m_rootMargin = WIN_VALUE;
    engine.search(1);
    std::vector<GAMEMOVE> const& chosen = engine.m_goodMoves;
    std::vector<GAMEMOVE> const all = listMoves();
    REQUIRE(chosen.size() < all.size());
    auto const isChosen = [&](GAMEMOVE const& move) {
        return std::ranges::any_of(chosen, [&](GAMEMOVE const& other) {
            return move.first == other.first && move.second == other.second;
        });
    };
    double worstChosen = WIN_VALUE, bestLeft = -WIN_VALUE;
    for (GAMEMOVE const& move : all)
        if (isChosen(move))
            worstChosen = std::min(worstChosen, move.value);
        else
            bestLeft = std::max(bestLeft, move.value);
    CHECK(worstChosen >= bestLeft);
}

TEST_CASE_FIXTURE(Searching, "beyond the horizon nobody has to capture who has a better quiet move") {
    int met = 0;
    for (int seed = 0; seed < 30; ++seed) {
        begin(settings::Brandub, nullptr, 0);
        playAtRandom(seed, 15);
        if (base.m_pGame->m_isEnded || listMoves().empty() || !engine.m_hasActiveMoves) continue;
        XMove const move = best(0);
        double const value = engine.m_searchValue;
        if (play(move) != move_OK) continue;
        std::vector<GAMEMOVE> const answers = listMoves();
        if (!engine.m_hasActiveMoves) continue;
        ++met;
        for (GAMEMOVE const& answer : answers)
            if (!answer.active) CHECK(value <= -answer.value);
    }
    CHECK(met > 0);
}

TEST_CASE_FIXTURE(Searching, "who is ahead doesn't go round in circles") {
    begin(settings::AmericanCheckers, L"B:BK1,K2:WK28", 0);
    XMove const move = best(2);
    play(move);
    XMove const answer = legalMoves().front();
    for (XMove const& next : {answer, XMove{move.to, move.from}, XMove{answer.to, answer.from}})
        REQUIRE(play(next) == move_OK);
    CHECK(best(2) != move);
}

TEST_CASE_FIXTURE(Searching, "a short win is played without looking further") {
    begin(settings::RussianCheckers, L"W:WKc1,Ke1,a3,h2,g3:BKb8", 10);
    engine.computer(mtype_PRE_MOVE);
    CHECK(engine.m_searchValue >= WIN_VALUE);
    CHECK(engine.m_finishedDepth <= 4);
}

TEST_CASE_FIXTURE(Searching, "an exchange is followed to its end, also where each capture is the only move") {
    begin(settings::BrazilianCheckers, L"W:Wa1,b2,c3,e3,g1:Bc5,e5,f8,h8", 0);
    engine.search(1);
    CHECK(engine.m_bestLine[ROOT_LEVEL].second == cell(L"c3")->m_index); // gives one man for two
    CHECK(engine.m_bestLine[ROOT_LEVEL].first == cell(L"d4")->m_index);
    CHECK(engine.m_bestLine[ROOT_LEVEL - 3].first == cell(L"b6")->m_index);
}

TEST_CASE_FIXTURE(Searching, "beyond the horizon nobody has to make a threat that costs a man") {
    begin(settings::RussianCheckers, L"W:We3,a1:Be5,h8", 0);
    engine.search(0);
    CHECK(engine.m_bestLine[ROOT_LEVEL].second == cell(L"a1")->m_index);
    CHECK(engine.m_bestLine[ROOT_LEVEL - 2].first == -1); // no capture follows the answer
}

TEST_CASE_FIXTURE(Searching, "a search that is cut short answers as its last finished depth does") {
    begin(settings::Breakthrough, nullptr, 0);
    engine.search(4);
    GAMEMOVE const move = engine.m_bestLine[ROOT_LEVEL];
    double const value = engine.m_searchValue;
    engine.m_nodeLimit = engine.m_nodeCount + 100;
    CHECK(engine.search(12) == value);
    CHECK(engine.m_finishedDepth == 4);
    CHECK(engine.m_bestLine[ROOT_LEVEL].first == move.first);
    CHECK(engine.m_bestLine[ROOT_LEVEL].second == move.second);
}

TEST_CASE_FIXTURE(Searching, "a trace holds the last depth only") {
    QTemporaryDir const folder;
    QFile file(folder.filePath("search.xml"));
    begin(settings::Breakthrough, nullptr, 2);
    engine.m_traceOn = true;
    engine.m_tracePath = file.fileName().toStdWString();
    engine.computer(mtype_PRE_MOVE);
    REQUIRE(engine.m_finishedDepth > 2);
    REQUIRE(file.open(QFile::ReadOnly));
    CHECK(file.readAll().count("level=\"30\"") == int(legalMoves().size()));
}

TEST_CASE_FIXTURE(Searching, "a trace that is full ends well-formed") {
    QTemporaryDir const folder;
    QFile file(folder.filePath("search.xml"));
    begin(settings::Breakthrough, nullptr, 0);
    GAMEMOVE const move{legalMoves()[0].to, legalMoves()[0].from};
    {
        SearchTrace trace(file.fileName().toStdWString());
        trace.line(std::string(SearchTrace::MOST_BYTES - 20'000, ' '));
        trace.open(ROOT_LEVEL, move, true);
        for (int i = 0; i < 1000; ++i) {
            trace.open(ROOT_LEVEL - 1, move, true);
            trace.leaf(ROOT_LEVEL - 2, &move, 1);
            trace.close(ROOT_LEVEL - 1, 0);
        }
        trace.close(ROOT_LEVEL, 0);
    }
    REQUIRE(file.open(QFile::ReadOnly));
    CHECK(size_t(file.size()) <= SearchTrace::MOST_BYTES);
    QXmlStreamReader xml(file.readAll().simplified());
    while (!xml.atEnd()) xml.readNext();
    CHECK_FALSE(xml.hasError());
}

TEST_CASE("an entry of the table answers for searches that are no deeper") {
    MyTranspositionTable table;
    table.init(MyTranspositionTable::MIN_BITS);
    auto const at = [&](int level, int horizon) { return table.tag(7, STONE_X, level, horizon); };
    table.store(at(26, 22), 5, 0, 10, {3, 4});
    CHECK(table.find(at(24, 22), 0, 10) == 5);
    CHECK(table.find(at(28, 24), 0, 10) == 5);
    CHECK_FALSE(table.find(at(26, 21), 0, 10));
    CHECK(table.bestMove(at(26, 21)) == XMove{3, 4});
    CHECK_FALSE(table.find(table.tag(7, STONE_O, 26, 22), 0, 10));

    table.store(at(26, 22), 12, 0, 10); // at least 12
    CHECK(table.find(at(26, 22), 0, 11) == 12);
    CHECK_FALSE(table.find(at(26, 22), 0, 20));

    table.store(at(26, 22), WIN_VALUE + 23, 0, WIN_VALUE + ROOT_LEVEL); // a win three plies from there
    CHECK(table.find(at(22, 20), 0, 10) == WIN_VALUE + 19);
    table.clear();
    CHECK_FALSE(table.find(at(26, 22), 0, 10));
}
