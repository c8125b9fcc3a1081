// The ways to the chess server's window.
#include "app/server/serverwindow.h"
#include "app/start/look.h"
#include "app/window/mainwindow.h"

#include <QMenu>

void MainWindow::createServerMenu(QMenu& menu) {
    QMenu* const servers = menu.addMenu(tr("Chess Internet Servers"));
    m_actions[control_CHESS_SERVERS] = servers->menuAction();
    for (MyFICSHost const& host : ficsHosts())
        servers->addAction(nuvik::icon("fics"), host.name, this,
                           [this, &host] { m_windows.get<MyFICSDialog>().runChessInternetServer(host); });
}

void MainWindow::runChessInternetServer() { m_windows.get<MyFICSDialog>().runChessInternetServer(); }

void MainWindow::closeChessServerWindow() {
    if (auto* const window = m_windows.find<MyFICSDialog>()) window->close();
}
