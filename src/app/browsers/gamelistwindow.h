// The window for any list of stored games: it sorts and filters it, and shows or loads the selected game.
#pragma once
#include "app/browsers/gamefilter.h"
#include "app/widgets/sidewindow.h"
#include "core/files/gamelist.h"

#include <QTimer>
#include <optional>

class QLabel;
class TextTable;

class GameListWindow : public SideWindow, public DialogWithFilter {
    Q_OBJECT

public:
    void applyFilter() override;
    void onMove() override;
    void done(int result) override;

protected:
    GameListWindow(Windows&, char const* settingsGroup);

    virtual nuvik::GameList& games() = 0;
    virtual bool beginsAscending(int column) const = 0; // when it becomes the one that orders the list
    virtual void setControls();

    // Buttons stand in the order of these calls.
    QToolButton* addCommand(char const* icon, char const* text, char const* tip,
                            std::function<void()> const&);
    // One that is given the selected game's id, and is off while the list is empty.
    QToolButton* addGameCommand(char const* icon, char const* text, char const* tip,
                                std::function<void(int id)> const&);
    void addReadingCommands(); // Show Record, Moves, Load Game

    void beginList(); // of other games, or of the same anew: no filter; refresh() follows
    // The mark stays with its game. If that has gone, it stays in its row; at first it is in the top one.
    void refresh();
    void presentList(QString const& title);
    void setStatus(QString const&);

    std::vector<int> const& shownGames() const { return m_ids; }
    bool isFiltered() const;
    std::wstring describeGame(int id); // in a line: who played, how it ended, when or where

    void applyTheme() override;
    void readOwnSettings(QSettings&) override;
    void writeOwnSettings(QSettings&) const override;
    bool event(QEvent*) override;
    void keyPressEvent(QKeyEvent*) override;

    Windows& m_windows;
    nuvik::GameOrder m_order;
    QToolButton* m_pLoadGame = nullptr;

private:
    std::wstring cell(int row, int column);
    std::optional<int> selectedGame() const;
    void sortByColumn(int column);
    void onSelection();
    void showFailure();
    void showMoves(int id);
    void loadGame(int id);
    void closeHelpers();

    std::vector<nuvik::GameColumn> m_columns;
    std::vector<nuvik::MyProperty> m_applied; // the conditions as they were at the last Apply
    std::vector<int> m_ids;                   // by row
    TextTable* m_pTable;
    QLabel *m_pStatus, *m_pTip;
    std::vector<QToolButton*> m_gameCommands;
    QToolButton* m_pMoves = nullptr;
    QTimer m_retry;                           // runs while the games can't be read
    std::optional<std::wstring> m_loadedGame; // its moves, while the window says that it is on the board
};
