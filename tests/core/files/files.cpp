// Game files of other programs, and broken ones.
#include "core/files/gamelist.h"
#include "core/files/gamepos.h"
#include "core/play/store.h"
#include "program.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>
#include <doctest/doctest.h>

namespace {

class Folder {
public:
    std::wstring write(char const* name, std::string const& text) const {
        QFile file(m_folder.filePath(name));
        REQUIRE(file.open(QIODevice::WriteOnly));
        file.write(text.data(), text.size());
        return file.fileName().toStdWString();
    }

private:
    QTemporaryDir m_folder;
};

class Archive : public GameStore {
public:
    Archive() { use(this); }
    ~Archive() override { use(nullptr); }
    std::wstring writeAsWhole(std::function<void()> const& work) override {
        work();
        return {};
    }
    std::wstring importGame(BaseGame const& game, nuvik::GameInfo const& info, bool&) override {
        games.push_back(game.m_displayName + L' ' + std::to_wstring(info.m_result) + L' ' + game.m_movesText);
        return {};
    }

    std::vector<std::wstring> games;
};

} // namespace

TEST_CASE("a file that can't be played leaves the game on the board") {
    Program p;
    Folder const folder;
    p.base.setGameForCode(settings::Breakthrough.code);
    REQUIRE(p.base.movesFromString(L"a2-a3,h7-h6", {}, {}, notation_AN, true));
    struct {
        char const *name, *text;
        wchar_t const* error;
    } const cases[] = {
        {"a.nuvik", "", L"Invalid file"},
        {"b.nuvik", "TYPE=208\n", L"Line : 1 Invalid format"},
        {"c.nuvik", "[GAME]\n[MOVE\n", L"Line : 2 Invalid format"},
        {"d.nuvik", "[GAME]\nTYPE=9999\n[MOVE]\na2-a3\n", L"Invalid game"},
        {"e.nuvik", "[GAME]\nTYPE=120\nROWS=3\nCOLS=3\n",
         L"Invalid file - it has wrong size:3x3 , valid sizes are "},
        {"f.pdn", "[GameType \"99\"]\n\n1. 11-15\n", L"Line : 1 Can find game 99"},
        {"f2.pdn", "\n[GameType \"40\"]\n\n1. 31-26\n", L"Line : 2 Can find game 40"},
        {"g.nuvik",
         "\x7f"
         "ELF\x02\x01\x01",
         L"Line : 1 Invalid format"},
        {"h.pgn", "", L"Invalid file"},
        {"i.pgn", "\x7f\x45LF\x02\x01\x01", L"Line : 1 Invalid format"},
        {"j.pgn", "[White \"A\"]\n[FEN \"8/8 w\"]\n\n1. e4 *\n", L"Invalid"},
        {"kings.pdn", "[FEN \"W:WKa2,b2:Bg7\"]\n", L"Invalid"},
        {"range.pdn", "[GameType \"20\"][FEN \"W:W31-2147483647:B1\"]\n", L"Invalid"},
        {"tour.nuvik", "[GAME]\nTYPE=291\nFEN=6/6/6/6/2X3/6\n", L"Invalid"}, // a puzzle isn't set up
        {"tour2.nuvik", "[GAME]\nTYPE=291\nBOARD=x..n\n", L"Invalid"},
        {"tour.nuvik", "[GAME]\nTYPE=291\nFEN=6/6/6/6/2X3/6\n", L"Invalid"}, // a puzzle isn't set up
        {"tour2.nuvik", "[GAME]\nTYPE=291\nBOARD=x..n\n", L"Invalid"},
        {"k.nuvik", "[GAME]\nTYPE=208\nBOARD=x..?\n[MOVE]\na2-a3\n", L"Invalid"},
    };
    for (auto const& [name, text, error] : cases) {
        std::wstring const told = nuvik::loadFile(folder.write(name, text));
        CAPTURE(told);
        CAPTURE(std::string(name));
        CHECK(told.starts_with(error));
        CHECK(p.base.movesToString(false) == L"a2-a3,h7-h6");
    }
    std::string const collection = "[GAME]\nTYPE=208\n[MOVE]\na2-a3\n[GAME]\nTYPE\n";
    CHECK(nuvik::readGameFile(folder.write("l.nuvik", collection)).games.size() == 1);
    // A file that doesn't name its game is read as the current one, which can be saved.
    CHECK(nuvik::loadFile(folder.write("m.pdn", "[FEN \"W:Wa1:Bh7\"]\n\na1-a2 *\n")) == L"");
    std::wstring const saved = folder.write("n.nuvik", "");
    CHECK(nuvik::saveFile(saved) == L"");
    CHECK(nuvik::loadFile(saved) == L"");
    CHECK(nuvik::loadFile(L"/nowhere/x.nuvik").starts_with(L"Can not open file"));
    CHECK(nuvik::saveFile(L"/nowhere/x.nuvik") != L"");
}

TEST_CASE("a move that can't be played ends the game there and is told") {
    Program p;
    Folder const folder;
    int64_t& limit = p.base.getGame(settings::Breakthrough.code)->m_gameTimeLimit;
    limit = 600;
    CHECK(nuvik::loadFile(folder.write("a.nuvik", "[GAME]\nTYPE=208\nNAME_X=Ann\n[MOVE]\n"
                                                  "a2-a3(why \xC3\xA9),h7-h6@3,\na3-a9,b2-b3\n")) == L"");
    CHECK(p.engine.m_moveNumber == 2);
    CHECK(p.base.m_errorText == L"Invalid move: # 3 a3-a9");
    CHECK(limit == 600);
    CHECK(p.engine.m_history[0].comment == L"why \u00e9");
    CHECK(p.engine.m_history[1].duration == 3);
    CHECK(p.board.getPlayerName(STONE_X) == L"Ann");
}

TEST_CASE("chess files of other programs") {
    Program p;
    Folder const folder;
    std::string const file =
        "\xEF\xBB\xBF{ Games from\r\n[no tag] here }\r\n"
        "[Event \"A \\\"blitz\\\" [1]\"]\r\n"
        "[White \"M\xFCller\"]\r\n"
        "[BlackElo \"2400\"]\r\n"
        "[Date \"2019.05.??\"]\r\n"
        "\r\n"
        "1.e4! $1 e5 {main\r\n[%clk 0:01:00]\r\nline} (1... c5 2. Nf3 (2. c3 {no} d5) Nc6)\r\n"
        "2. Nf3$10 Nc6?! 3.Bc4 Bc5 += 4. 0-0 {" +
        std::string(10'000, 'x') +
        "} Nf6 ; in time\r\n"
        "% for another program\r\n"
        "{ and } 5. d3 *\r\n"
        "\r\n"
        "[White \"Second\"]\r\n"
        "[Result \"1-0\"]\r\n"
        "[FEN \"4k3/P7/8/8/8/8/7p/R3K3 b Q - 0 1\"]\r\n"
        "\r\n"
        "1... h1=N 2. a8=Q+ Kd7 3. O-O-O+ Resigns 1-0\r\n"
        "\r\n"
        "[White \"Third\"]\r\n"
        "\r\n"
        "1. e4 a6 2. e5 d5 3. exd6e.p. -- 4. d4 1/2\r\n";
    nuvik::GameFile read = nuvik::readGameFile(folder.write("a.PGN", file));
    CHECK(read.error == L"");
    REQUIRE(read.games.size() == 3);
    nuvik::GameInfo const first = read.games[0];
    CHECK(first.m_event == L"A \"blitz\" [1]");
    CHECK(first.m_nameX == L"M\u00fcller");
    CHECK(first.m_levelO == 2400);
    CHECK(first.m_date == L"2019.5.0");
    CHECK(first.m_month == 4);
    CHECK(first.m_plyCount == 9);

    CHECK(nuvik::loadGame(first, read.type) == L"");
    CHECK(p.base.m_errorText == L"");
    CHECK(p.base.movesToString(true).starts_with(L"e2-e4,e7-e5(main [%clk 0:01:00] line),g1-f3,b8-c6,"));
    CHECK(p.base.movesToString(true).ends_with(L"x),g8-f6(in time and),d2-d3"));
    CHECK(p.board.m_players[0].kind == player_MAN);

    CHECK(nuvik::loadGame(read.games[1], read.type) == L"");
    CHECK(p.base.movesToString(false) == L"h2-h1=N,a7-a8=q,e8-d7,e1-c1");
    CHECK(p.base.m_pGame->m_result == result_X_WON);

    CHECK(nuvik::loadGame(read.games[2], read.type) == L"");
    CHECK(p.base.m_errorText == L"Invalid move: # 6 --"); // and no other move in its place
    CHECK(p.base.m_pGame->m_result == result_DRAW);

    nuvik::FileGames list(read);
    std::vector<nuvik::GameColumn> const columns = list.columns();
    REQUIRE(columns.size() == 6); // White, result, event, BlackElo, date, moves
    CHECK(columns[3].title == L"BlackElo");
    CHECK(list.cell(std::array{1}, columns[1].field) == L"1-0");
    CHECK(list.cell(list.select({}, {columns[5].field, true}), columns[0].field) == L"Second");
}

TEST_CASE("draughts files name squares by number or letter, captures by their ends or landings") {
    Program p;
    Folder const folder;
    struct {
        char const *tags, *moves;
        wchar_t const* played;
    } const cases[] = {
        {"[GameType \"20,W,10,10,N2,0\"]", "1. 32-28 19-23 2. 28x19 14x23 0-0", L"32-28,19-23,28-19,14-23"},
        {"[GameType \"20\"]\n[FEN \"W:W32,K50:B28,19,1.\"]", "32x14", L"32-23,23-14"},
        {"[GameType \"21\"]", "1. 11-15 22-18 2. 15x22 25x18 1-1", L"11-15,22-18,15-22,25-18"},
        {"[GameType \"22,W,8,8,N2,1\"]", "1. 23-19 12-16 2. 28-23 10-14", L"f3-e4,g6-h5,g2-f3,c6-d5"},
        {"[GameType \"23\"]\n[FEN \"B:B11:W15,22,32\"]", "11x18x25", L"c3-e5,e5-g7"},
        {"[GameType \"23\"]\n[FEN \"B:B11:W15,22,32\"]", "11x25", L"c3-e5,e5-g7"},
        {"[GameType \"24,W,8,8,N1,1\"]", "1. 10-13 22-18", L"f3-g4,e6-f5"},
        {"[GameType \"25\"]", "1. c3-d4 d6-c5 2. b2-c3 f6-g5 3. c3-b4 g5-h4 4. b4:d6 e7:c5",
         L"c3-d4,d6-c5,b2-c3,f6-g5,c3-b4,g5-h4,b4-d6,e7-c5"},
        {"[GameType \"25\"]\n[FEN \"W:Wc3,Ka1:Bd4,f6,h8\"]", "c3:e5:g7", L"c3-e5,e5-g7"},
        {"[GameType \"25\"]", "1. 22-18 11-15", L"c3-d4,f6-e5"},
        {"[GameType \"26\"]", "1. 22-18 11-15", L"c3-d4,f6-e5"},
        {"[GameType \"20\"][FEN \"B:W31-50:B01,07\"]", "1... 07-12 2. 31-26 1- 7", L"7-12,31-26,1-7"},
        {"[GameType \"20\"]", "1 32-28 19-23 2 28x19", L"32-28,19-23,28-19"},
        {"[GameType \"27\"]", "1. 46-40 27-33", L"g5-h6,f8-e7"},
    };
    for (auto const& [tags, moves, played] : cases) {
        CAPTURE(std::string(tags));
        std::string const text = std::string(tags) + "\n\n" + moves + "\n";
        CHECK(nuvik::loadFile(folder.write("a.pdn", text)) == L"");
        CHECK(p.base.m_errorText == L"");
        CHECK(p.base.movesToString(false) == std::wstring(played));
    }
}

TEST_CASE("an import archives what can be played and brings the person's games back") {
    Program p;
    Folder const folder;
    // One game left half-played, another on the board with a move taken back.
    p.base.setGameForCode(settings::Chess.code);
    REQUIRE(p.base.movesFromString(L"e2-e4(mine),e7-e5", {}, {}, notation_AN, true));
    p.base.setGameForCode(settings::InternationalCheckers.code);
    REQUIRE(p.base.movesFromString(L"32-28@4,19-23,28-19", {}, {}, notation_CHECKERS1, true));
    p.engine.back(false, 1);
    p.base.m_pGame->m_usedTime[0] = 40;
    p.setPlayers(player_MAN, player_COMPUTER);

    Archive const archive;
    auto const import = [&](char const* name, char const* text) {
        nuvik::GameFile const file = nuvik::readGameFile(folder.write(name, text));
        int steps = 0;
        nuvik::saveGameInDataBase(file.games, file.type, [&] { return ++steps; });
        CHECK(steps == int(file.games.size()));
    };
    import(
        "a.pgn",
        "[Result \"1-0\"]\n\n1. d4 d5 1-0\n\n[Result \"1/2-1/2\"]\n\n1. c4 Ke4\n\n[Round \"3\"]\n\n1. Ke4\n\n"
        "[FEN \"nonsense\"]\n\n1. e4 e5\n");
    import("b.pdn", "[GameType \"25\"]\n\nc3-b4 0-2\n\n[GameType \"20\"]\n\n33-29 *\n");
    CHECK(archive.games == std::vector<std::wstring>{L"Chess 0 d2-d4,d7-d5", L"Chess 2 c2-c4",
                                                     L"Russian Checkers 1 c3-b4",
                                                     L"International Checkers 3 33-29"});

    CHECK(p.base.movesToString(false) == L"32-28,19-23");
    CHECK(p.engine.m_historyLength == 3);
    CHECK(p.engine.m_history[0].duration == 4);
    CHECK(p.base.m_pGame->m_usedTime[0] == 40);
    CHECK(p.board.m_players[1].kind == player_COMPUTER);
    p.base.setGameForCode(settings::Chess.code);
    CHECK(p.base.movesToString(true) == L"e2-e4(mine),e7-e5");
}

TEST_CASE("a limit that was set later loses no move, and after its end no game goes on") {
    Program p;
    p.base.setGameForCode(settings::Chess.code);
    p.base.m_pGame->m_maxMoves = 2;
    CHECK(p.base.movesFromString(L"f2-f3,e7-e5,a2-a3,e5-e4", {}, {}, notation_AN, true));
    CHECK(p.engine.m_moveNumber == 4);
    CHECK(p.base.m_pGame->m_isEnded);
    p.base.m_pGame->m_maxMoves = UNLIMITED_MOVES;
    CHECK_FALSE(p.base.movesFromString(L"f2-f3,e7-e5,g2-g4,d8-h4,a2-a3", {}, {}, notation_AN, true));
    CHECK(p.base.m_errorText == L"Invalid move: # 5 a2-a3");
}

TEST_CASE("a typed move is the side's own and legal") {
    Program p;
    p.base.setGameForCode(settings::Chess.code);
    p.engine.startNewGame();
    struct {
        wchar_t const* text;
        MoveNotation notation;
        bool played;
    } const cases[] = {
        {L"e7-e5", notation_AN, false}, {L"e2-e5", notation_AN, false},     {L"e3-e4", notation_AN, false},
        {L"e4", notation_AN, false},    {L"-", notation_AN, false},         {L"z9-e4", notation_AN, false},
        {L"", notation_CHESS, false},   {L"Nf3@2.5", notation_CHESS, true}, {L"Nf3", notation_CHESS, false},
        {L"e7-e5", notation_AN, true},  {L"f3xe5xe4", notation_AN, false},
    };
    for (auto const& [text, notation, played] : cases) {
        CAPTURE(std::wstring(text));
        int const before = p.engine.m_moveNumber;
        CHECK((p.base.doMoveFromString(text, notation) != move_INVALID) == played);
        CHECK(p.engine.m_moveNumber == before + played);
    }
    CHECK(p.engine.m_history[0].duration == 2.5);
}

TEST_CASE("the landings of a capture don't go on after the game's last move") {
    Program p;
    BaseGame& game = p.begin(settings::SpanishGiveAwayCheckers);
    REQUIRE(game.fromFEN(L"B:We3:BKd2"));
    CHECK(p.type(L"d2xh6xd2") == move_INVALID);
    CHECK(p.engine.m_moveNumber == 0);
    CHECK_FALSE(game.m_isEnded);
}

TEST_CASE("a position is asked for in one line") {
    Program p;
    p.base.setGameForCode(settings::Breakthrough.code);
    REQUIRE(p.base.movesFromString(L"a2-a3", {}, {}, notation_AN, true));
    for (wchar_t const* const request :
         {L"", L"0:1:0:0:8:8:3:10:0:_", L"0:9999:0:0:8:8:3:10:0:_:", L"0:1:0:0:9:9:3:10:0:_:",
          L"0:1:0:0:8:8:99:10:0:_:", L"0:1:0:0:8:8:3:-1:0:_:", L"0:1:0:0:8:8:3:1:0:x..?:",
          L"0:1:0:0:8:8:3:1:0:_:e2-e4,e2-e4"}) {
        CAPTURE(std::wstring(request));
        CHECK(nuvik::selectCells(request, 1) == L"Fail:");
        CHECK(p.base.movesToString(false) == L"a2-a3");
    }
    CHECK(nuvik::selectCells(L"0:1:0:0:8:8:3:10:0:_:e2-e4,e7-e5", 1) ==
          L"................*.*............................................."); // the knight's cells
    std::wstring const found = nuvik::searchSolution(L"0:1:0:0:8:8:3:1:0:_:f2-f3,e7-e5,g2-g4")();
    CHECK(found.ends_with(L":d8-h4"));

    XPuzzle puzzle;
    puzzle.m_gameCode = game_CHESS;
    puzzle.setSolution(L"f2-f3,e7-e5,g2-g3", notation_DEFAULT);
    CHECK(puzzle.m_steps.size() == 3);
    CHECK(puzzle.solvedSteps() == 2);
}
