// The chat with 100,000 further categories: loading, answers and closing, in CPU time of the whole process.
// With a file as its argument, it answers that file's lines instead, from a game of chess against the
// computer.
#include "app/testwindow.h"
#include "app/window/chat.h"
#include "base/textfile.h"

#include <QThread>

#include <cstdio>
#include <ctime>

namespace {

constexpr int CATEGORIES = 100'000;

template<class Work>
void measure(std::wstring const& what, Work work) {
    std::clock_t const start = std::clock();
    work();
    std::printf("%-40.40ls %8.1f ms\n", what.c_str(), 1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC);
}

void writeSet(QString const& path) {
    QByteArray set = "<aiml>";
    for (int i = 0; i < CATEGORIES; ++i)
        set += QString("<category><pattern>WHAT W%1 * V%2</pattern><template>It is <star/>, number %2. "
                       "<srai>THANKS</srai></template></category>\n")
                   .arg(i % 300)
                   .arg(i)
                   .toUtf8();
    QFile file(path);
    if (file.open(QIODevice::WriteOnly)) file.write(set + "</aiml>");
}

void waitForLoader() {
    while (!MyTalkEngine::me->isLoaded()) QThread::msleep(10);
}

void answerFile(TestWindow& main, QString const& path) {
    Chat const chat(*main.window, main.config);
    waitForLoader();
    nuvik::talk(L"players first");
    MyTalkEngine::me->m_show = [](std::wstring const& text) { std::printf("%ls\n", text.c_str()); };
    mylb::MyTextFile lines;
    lines.m_commentChars.clear();
    for (lines.open(path.toStdWString()); lines.readLine();) {
        std::printf("> %ls\n", lines.m_line.c_str());
        MyTalkEngine::me->m_show(nuvik::talk(lines.m_line));
        do TestWindow::settle();
        while (main.base.m_engine.m_busy);
    }
}

} // namespace

int main(int argc, char** argv) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    nuvik::useUtf8();
    TestWindow main;
    main.base.setGameForCode(game_CHESS);
    if (argc > 1) return answerFile(main, argv[1]), 0;

    writeSet(main.home.filePath("set.aiml"));
    main.config.aimlFolder = main.home.path().toStdWString();
    std::optional<Chat> chat;
    measure(L"starting", [&] { chat.emplace(*main.window, main.config); });
    QThread::msleep(100);
    measure(L"closing while it loads", [&] { chat.reset(); });
    measure(L"loading", [&] {
        chat.emplace(*main.window, main.config);
        waitForLoader();
    });
    std::wstring longLine;
    for (int i = 0; i < 200; ++i) longLine += L"how ";
    for (std::wstring const& line : {std::wstring(L"What are the rules?"),
                                     {L"Please, what can I play?"},
                                     {L"what w7 is v7"},
                                     {L"e2e4"},
                                     longLine,
                                     std::wstring(10'000, L'x')})
        measure(line, [&] { nuvik::talk(line); });
    measure(L"closing", [&] { chat.reset(); });
}
