#include "app/evaluation/candidates.h"
#include "app/evaluation/evaluation.h"
#include "app/evaluation/searchoptions.h"
#include "store/archive.h"

#include <QCheckBox>
#include <QHeaderView>

namespace {

struct Candidates : Evaluating {
    SearchOptions& tickMoveEvaluation() {
        auto& options = open<SearchOptions>("Search Options");
        options.findChild<QCheckBox*>("chkMoveEvaluation")->setChecked(true);
        return options;
    }
    void finish(char const* moves) {
        play(moves);
        REQUIRE(base.m_pGame->m_isEnded);
        engine.startNewGame();
        settle();
    }
    std::string listed() {
        QString const path = home.filePath("moves.csv");
        window->windows().get<EvaluateForm>().exportTo(path.toStdWString());
        return contents(path);
    }
};

} // namespace

TEST_CASE_FIXTURE(Candidates, "finished games are listed, sorted and exported") {
    begin(L"Chess");
    tickMoveEvaluation().reject();
    choose("Candidate Moves");
    CHECK(takeTold().starts_with("Evaluation for this game turn off"));
    tickMoveEvaluation().accept();
    choose("Candidate Moves");
    CHECK(takeTold() == "Evaluation is empty");

    finish("f2-f3 e7-e5 g2-g4 d8-h4");
    finish("f2-f3 e7-e6 g2-g4 d8-h4");
    finish("e2-e4 f7-f6 d2-d4 g7-g5 d1-h5");
    auto& form = open<EvaluateForm>("Candidate Moves");
    std::string const titles = "Move,White wins,Black wins,Null games,Rate,\n";
    std::string const won = "e2-e4,1,0,0,1,\n", lost = "f2-f3,0,2,0,-2,\n";
    CHECK(listed() == titles + won + lost);
    QHeaderView& header = *form.findChild<QTableView*>()->horizontalHeader();
    for (auto const& [column, rows] : {std::pair(MoveEval::COL_RATE, lost + won),
                                       {MoveEval::COL_RATE, won + lost},
                                       {MoveEval::COL_MOVE, won + lost}}) {
        clickAt(*header.viewport(), {header.sectionViewportPosition(column) + 15, 8});
        CHECK(MoveEval::SORT_COL == column);
        CHECK(listed() == titles + rows);
    }

    play("f2-f3");
    CHECK(listed() == titles + won + lost);
    choose("Candidate Moves");
    CHECK(listed() == titles + "e7-e5,0,1,0,1,\ne7-e6,0,1,0,1,\n");
    form.exportTo(L"/no such folder/moves.csv");
    CHECK(takeTold().starts_with("The file can't be written"));
}

TEST_CASE_FIXTURE(Candidates, "Pente counts its games from the start, and names cells as the board does") {
    begin(L"Pente");
    finish("j10 a1 j14 a3 j11 a5 j12 a7 j13");
    choose("Candidate Moves");
    CHECK(listed().ends_with("\nj10,1,0,0,1,\n"));
}

TEST_CASE_FIXTURE(Candidates, "games from a set-up position or without a result aren't counted") {
    BaseGame& game = begin(L"Chess");
    game.m_useMoveStatistics = true;
    play("e2-e4");
    game.saveGame(false);
    nuvik::saveEndedGame(game, result_NONE, player_MAN, player_MAN, win_MAN, nullptr);
    wchar_t const* const mateInOne = L"7k/8/6K1/8/8/8/8/R7 w - - 0 1";
    REQUIRE(game.fromFEN(mateInOne));
    finish("a1-a8");
    choose("Candidate Moves");
    CHECK(takeTold() == "Evaluation is empty");

    finish("f2-f3 e7-e5 g2-g4 d8-h4");
    REQUIRE(game.fromFEN(mateInOne));
    choose("Candidate Moves");
    CHECK(takeTold() == "Evaluation is empty");
}

TEST_CASE_FIXTURE(Candidates, "a search that began under the options begins anew") {
    BaseGame& game = begin(L"Breakthrough");
    SearchOptions& options = tickMoveEvaluation();
    base.m_pBoard->m_players[STONE_X].kind = player_COMPUTER;
    engine.m_bookAllowed = false;
    engine.runComputer(mtype_PERMANENT);
    REQUIRE(engine.m_busy);
    options.accept();
    CHECK_FALSE(engine.m_busy);
    CHECK(game.m_useMoveStatistics);
    waitFor([&] { return engine.m_moveNumber == 1; });
}

TEST_CASE_FIXTURE(Candidates, "the last search is saved while that is switched on") {
    begin(L"Breakthrough").setLevel(1);
    engine.m_bookAllowed = false;
    choose("Save Computers &Moves");
    CHECK(takeTold() == "Save search moves log is on");
    engine.computer(mtype_PERMANENT);
    QString const path = QString::fromStdWString(program.getLogFile(L"search.xml"));
    std::string const trace = contents(path);
    CHECK(trace.starts_with("<game>\n<m move="));

    choose("Save Computers &Moves");
    CHECK(takeTold() == "Save search moves log is off");
    engine.computer(mtype_PERMANENT);
    CHECK(contents(path) == trace);
}
