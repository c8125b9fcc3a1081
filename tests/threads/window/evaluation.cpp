// Weights are edited and the chart is painted while two computers play (run under the thread sanitizer).
#include "app/evaluation/evaluation.h"
#include "app/evaluation/chartwindow.h"
#include "app/evaluation/weightseditor.h"
#include "threadrunner.h"

TEST_CASE_FIXTURE(Evaluating, "the chart and the weights leave the position to the search") {
    ThreadRunner runner;
    engine.m_pRunner = &runner;
    begin(L"Breakthrough");
    beginMatch(2, 3);
    engine.m_bookAllowed = false;
    int whileThinking = 0;
    for (int round = 0; round < 24; ++round) {
        waitFor([&] { return engine.m_busy || !engine.isMatch(); });
        whileThinking += engine.m_busy;
        open<EvaluationChart>("Evaluation Chart").grab();
        auto& editor = open<MyEVGridDialog>("&Evaluation Attributes");
        auto& table = *editor.findChild<QTableView*>();
        toEnter = QString::number(round);
        emit table.clicked(table.model()->index(round % 4, 1));
        pressTool(editor, round % 2 ? "Swap" : "Default values");
        if (round % 2) waitFor([&] { return runner.poll() || !engine.m_busy; });
    }
    CHECK(whileThinking > 0);
    engine.interrupt();
    engine.m_pRunner = nullptr;
}
