// The commands that open the help, and those that lead to the web.
#pragma once

class BaseGame;
class MainWindow;
class QString;

void showGameHelp(MainWindow&);
void showHelpOf(MainWindow&, BaseGame const&);
void showProductInfo(MainWindow&);
void showHelp(MainWindow&, QString const& address); // the window's title stays

void showArticle(MainWindow&); // of the encyclopedia, about the game
void searchTheWeb(MainWindow&);
void checkVersion(MainWindow&);
