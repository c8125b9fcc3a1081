// The one window: the board, the moves, the players and every command.
#pragma once
#include "app/sound/sound.h"
#include "app/widgets/windows.h"
#include "app/window/changedsettings.h"
#include "app/window/controls.h"
#include "app/window/keeper.h"
#include "paint/board/helperboard.h"

#include <QMainWindow>
#include <QPointer>

class CELL;
class MoveModel;
class MoveTable;
class MyNote;
class MyQNuvik;
class NetworkBox;
class PlayersBox;
class PromotionQuestion;
class QComboBox;
class QLabel;
class QMenu;
class QTimer;
class QuoteLabel;
class SettingsBox;
class Speech;
class WidgetBoard;
class WidgetShogiDrops;

class MainWindow : public QMainWindow {
    Q_OBJECT

public:
    explicit MainWindow(MyQNuvik&);
    ~MainWindow() override;

    Windows& windows() { return m_windows; }
    ControlStates states() const;
    void pointAtMove(int move) { m_contextMove = move; } // for the commands of the move list

    // --- what the core reports
    void onNewGame();
    void onMove();
    void onComputer(bool busy);
    void onEndGame();
    void setPrompt(std::wstring const& text, std::wstring const& icon = {}, bool isRefusal = false);
    void showNote(std::wstring const& text, int seconds);
    void showWarning(std::wstring const& text);
    void refresh();      // every control, from one look at the game
    void refreshLater(); // once, however often it is asked for
    void repaintBoard();
    void repaintHands();
    void playSound(xSound);
    bool speak(std::wstring const& text, bool force); // false: nothing will be heard
    void hideText();                                  // what was explained is over
    void showLog();
    void greet();
    void offerLastGame();    // after a crash
    void keepAll();          // in case this second is the last
    void endAtOnce();        // as Exit does, without a word
    bool selectStone(CELL*); // for a position being set up; false: the game has no picker

    // --- commands
    bool exit();
    void runMenu();
    void restart();
    void advise();
    void first();
    void prev();
    void next();
    void last();
    void pass();
    void undo();
    void why();
    void speakText();
    void property();
    void preferences();
    void cancel();
    bool done();
    bool giveUp();
    void clear();
    void changePlayer();
    void showHideMoves();
    void showHideControls();
    bool setGamePlayers();
    bool enterMoveComment();
    void evaluateMove();
    void copyMovesToClipboard();
    bool saveBoardAsImage();
    void runChessInternetServer(); // the default one
    void closeChessServerWindow();
    bool open();
    bool loadFile(QString const& path);
    bool save();

protected:
    void closeEvent(QCloseEvent*) override;
    void showEvent(QShowEvent*) override;

private:
    // --- what it is made of
    void createActions();
    void createMenus();
    void createNewGameMenu(QMenu&);
    void createRecentFiles(QMenu&);
    void createServerMenu(QMenu&);
    void createToolBars();
    void createStatusBar();
    void createPanel();
    void createCentre();
    void createMoveTable();
    void startTimers();
    void beatIfNeeded();

    static QString settingsPath();
    void readSettings();
    void collectSettings();
    void writeSettings(); // those that have changed
    std::wstring finish();
    bool isResting() const; // nothing moves and nothing is written

    bool chooseDraughts();
    void setCurrentFile(QString const& path);
    void refreshRecentFiles();
    void bringBack(std::wstring const& path);
    void refreshRestart();
    void leaveMenuOrPage();

    void createTextZoom();
    void showText(std::wstring const& text, std::wstring const& title);

    void onPreferences();
    void onSecond();
    void askForPatience();
    bool isCalm() const;
    void refreshActions(ControlStates);
    void refreshPanel(ControlStates const&);
    void refreshMoves();
    void markShownMove();
    QString moveText() const;
    void run(int command); // of the core
    bool isPersonsTurn();
    void askForPromotion();
    bool setPlayerName(STONE);
    void goToMove(QModelIndex const&);
    void showMoveMenu(QPoint const&);

    MyQNuvik& m_base;
    HelperBoard m_painter;
    ViewSettings m_view;
    Windows m_windows{this, settingsPath()};
    ChangedSettings m_mainSettings{settingsPath(), QSettings::IniFormat};
    ChangedSettings m_usualSettings{QSettings().fileName(), QSettings::NativeFormat};
    Keeper m_keeper;

    std::array<QAction*, controls_TOTAL> m_actions{}; // of commands, menus and tool bars
    WidgetBoard* m_pBoard;
    std::array<WidgetShogiDrops*, 2> m_hands; // by side
    QWidget* m_pPanel;                        // beside the board
    PlayersBox* m_pPlayers;
    NetworkBox* m_pNetwork;
    MoveTable* m_pMoveTable;
    MoveModel* m_pMoves;
    SettingsBox* m_pSettings;
    QLabel *m_pWaitIcon, *m_pWait, *m_pMove, *m_pClock;
    QuoteLabel* m_pQuote;
    MyNote* m_pNote;
    SoundPlayer m_sounds;
    Speech* m_pSpeech;
    QComboBox* m_pTextZoom;
    QTimer* m_pBeat; // of the board; it sleeps while nothing moves and nothing is due
    QPointer<PromotionQuestion> m_pPromotion;

    std::vector<QAction*> m_recentFiles; // and the line above them
    QString m_folder;                    // of the game file chosen last

    bool m_refreshDue = false;
    bool m_hasEnded = false;
    bool m_keepsSettings = true; // the last time their file could be written
    int m_secondsBusy = 0;       // with the computer's move
    int m_contextMove = -1;      // where the menu of the move list was opened
};
