// How quickly the window answers a chess server on the loopback address: CPU time of the whole process.
#define DOCTEST_CONFIG_IMPLEMENT
#include "app/server/serverwindow.h"
#include "app/testwindow.h"
#include "measure.h"
#include "offscreen.h"
#include "testserver.h"

#include <QTabWidget>

#include <cstdio>

namespace {

constexpr int PLAYERS = 2000;

void measureProcess(char const* what, auto work) {
    std::printf("%-52s %7.1f ms\n", what, 1e3 * processorSecondsOf(work));
}

QByteArray playerList() {
    QByteArray list;
    for (int i = 1; i <= PLAYERS; ++i) list += i % 3 ? "1685^PlayerA            " : "---- PlayerB(C)\n";
    return list + "\n\n 2000 players displayed (of 2000).";
}

} // namespace

int main(int argc, char** argv) {
    QApplication const application = offscreenApplication(argc, argv);
    doctest::Context checks;
    checks.setAsDefaultForAssertsOutOfTestCases();
    TestWindow main;
    TestServer server;
    auto& window = main.window->windows().get<MyFICSDialog>();
    auto& client = *window.findChild<MyFICSClient*>();
    server.watch(client);
    measureProcess("beginning to connect", [&] { client.logInAsGuest(server.host()); });
    server.admitGuest();
    window.findChild<QTabWidget*>()->setCurrentIndex(int(online::List::players));
    server.expect({"sought", "who"});
    measureProcess("2,000 players, listed and painted", [&] { server.tell(playerList()); });
    measureProcess("a line of 64 KB",
                   [&] { server.tell(QByteArray(online::LineReader::LONGEST_LINE, 'a')); });

    server.beginGame("GuestWXYZ", "GuestABCD");
    measureProcess("a game begins, painted", [&] { server.board(TestServer::START, 1); });
    measureProcess("the server's move, painted", [&] {
        server.board("rnbqkbnr pppppppp -------- -------- -------- P------- -PPPPPPP RNBQKBNR B -1 1 1 1 1 0",
                     1);
    });
    measureProcess("the person's move, until the server has it", [&] {
        main.base.m_pBoard->selectCell(main.cell(L"e7"), main.cell(L"e5"));
        server.expect({"e7e5"});
    });
}
