// The commands that open the help.
#pragma once

class MainWindow;
class QString;

void showGameHelp(MainWindow&);
void showProductInfo(MainWindow&);
void showHelp(MainWindow&, QString const& address); // the window's title stays
