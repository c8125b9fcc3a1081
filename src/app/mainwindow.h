// The one window: the board, the moves, the players and every command.
#pragma once
#include "app/controls.h"
#include "paint/helperboard.h"

#include <QMainWindow>

class MyQNuvik;
class MoveModel;
class PlayersBox;
class QLabel;
class QMenu;
class QTableView;
class SettingsBox;
class WidgetBoard;

class MainWindow : public QMainWindow {
    Q_OBJECT

public:
    explicit MainWindow(MyQNuvik&);
    ~MainWindow() override;

    // --- what the core reports
    void onNewGame();
    void onComputer(bool busy);
    void setPrompt(std::wstring const& text, std::wstring const& icon);
    void refresh();      // every control
    void refreshLater(); // once, however often it is asked for
    void repaintBoard();

    // --- commands
    void exit();
    void runMenu();
    void restart();
    void advise();
    void first();
    void prev();
    void next();
    void last();
    void pass();
    void undo();
    void about();
    void property();
    void cancel();
    void done();
    void giveUp();
    void clear();
    void changePlayer();
    void showHideMoves();
    void showHideControls();

protected:
    void closeEvent(QCloseEvent*) override;

private:
    void createActions();
    void createMenus();
    void createNewGameMenu(QMenu&);
    void createToolBars();
    void createStatusBar();
    QWidget* createPanel();
    void createMoveTable();
    void refreshMoves();
    void goToMove(QModelIndex const&);
    void setRestartAction(bool restart);

    MyQNuvik& m_base;
    HelperBoard m_painter;
    WidgetBoard* m_pBoard;
    QWidget* m_pPanel = nullptr; // beside the board
    PlayersBox* m_pPlayers = nullptr;
    QTableView* m_pMoveTable = nullptr;
    MoveModel* m_pMoves = nullptr;
    SettingsBox* m_pSettings = nullptr;
    ViewSettings m_view;

    std::array<QAction*, controls_TOTAL> m_actions{}; // of commands, menus and tool bars
    QLabel *m_pPromptIcon = nullptr, *m_pPrompt = nullptr, *m_pMove = nullptr, *m_pClock = nullptr;
    bool m_offersRestart = true; // else to undo it
    bool m_refreshDue = false;
};
