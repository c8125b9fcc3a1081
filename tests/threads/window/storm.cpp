// New game, take back, other game, hint, windows and quitting, at random moments while the computer or an
// outside engine thinks (run under the thread sanitizer). NUVIK_SECONDS=600 goes on for so long.
#include "app/dialogs/dialogs.h"
#include "engines/catalogue.h"
#include "engines/choice.h"
#include "threadrunner.h"

#include <QDialog>
#include <QThread>
#include <QTimer>

#include <random>

namespace {

constexpr char const* COMMANDS[] = {"&Undo",      "&Advise",          "&Help",
                                    "Preference", "Evaluation Chart", "&Evaluation Attributes"};

// One run of the program. Answers how many of its steps met a search.
int storm(std::mt19937& random) {
    ThreadRunner runner; // the program ends while it thinks
    Dialogs d;
    Speech::makeVoice = [&d] {
        auto* const voice = new RecordingVoice(d.speech);
        voice->setParent(d.window.get()); // which keeps it on the window's thread
        return voice;
    };
    d.engine.m_pRunner = &runner;
    nuvik::loadEngineCatalogue();
    QTimer inQuestions;
    QObject::connect(&inQuestions, &QTimer::timeout, [] {
        if (QWidget* const question = QApplication::activeModalWidget()) question->close();
    });
    inQuestions.start(5);

    int whileThinking = 0;
    for (int step = 0; step < 40; ++step) {
        whileThinking += d.engine.m_busy;
        switch (random() % 8) {
        case 0: d.base.setGame(BaseGame::m_pGames[random() % BaseGame::m_totalGames]); break;
        case 1: d.base.setGameForCode(random() % 2 ? game_CHESS : game_XIANGQI); break;
        case 2:
            if (auto const choices = nuvik::engineChoices(*d.base.m_pGame);
                !choices.empty() && !d.engine.m_busy)
                nuvik::chooseEngine(choices[random() % choices.size()]);
            break;
        case 3:
            for (QDialog* const other : d.window->findChildren<QDialog*>()) other->close();
            break;
        case 4: d.window->restart(); break; // its command changes its name
        default: d.command(COMMANDS[random() % std::size(COMMANDS)]).trigger();
        }
        if (!d.engine.m_busy && !d.base.m_pGame->m_isPuzzle) {
            d.base.m_pGame->setLevel(d.base.m_pGame->m_levelCount / 2);
            d.engine.runComputer(mtype_PERMANENT);
        }
        QThread::msleep(random() % 30);
        runner.poll();
        d.settle();
    }
    return whileThinking;
}

} // namespace

TEST_CASE("whatever a person does leaves the position to the search") {
    QDeadlineTimer const end(std::chrono::seconds(qEnvironmentVariableIntValue("NUVIK_SECONDS")));
    std::mt19937 random(1);
    int runs = 0, whileThinking = 0;
    do {
        whileThinking += storm(random);
        ++runs;
    } while (!end.hasExpired());
    MESSAGE(runs, " runs, ", whileThinking, " steps during a search");
    CHECK(whileThinking > 0);
}
