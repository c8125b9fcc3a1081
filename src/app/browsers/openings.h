// The opening book of the game on the board: its lines are read, played, chosen, renamed, deleted and added.
#pragma once
#include "app/widgets/sidewindow.h"

#include <array>

class BaseGame;
class Opening;
class QComboBox;
class QLabel;
class QListWidget;
class QPlainTextEdit;

namespace nuvik {

bool offersOpenings(BaseGame const&);
bool saveOpening(Windows&); // the moves on the board, under a name that is asked for; false: it isn't saved

} // namespace nuvik

class MyOpenings : public SideWindow {
    Q_OBJECT

public:
    explicit MyOpenings(QWidget* parent);

    void start();
    void loadOpenings(int row); // and shows that one, or the last
    void onNewGame() override;
    void onMove() override;

protected:
    void applyTheme() override;

private:
    QWidget* addCommand(char const* text, void (MyOpenings::*)());
    Opening* shown() const; // null: the book is empty, or no longer the one listed
    void showOpening();
    void selectOpening();
    void play();
    void renameOpening();
    void deleteOpening();

    BaseGame* m_pGame = nullptr;
    QStringList m_names; // as listed
    QComboBox* m_pBox;   // for a small book, in place of the list
    QListWidget* m_pList;
    QPlainTextEdit* m_pMoves;
    std::array<QLabel*, 3> m_counts;  // games, and wins by side
    std::vector<QWidget*> m_commands; // that need an opening
};
