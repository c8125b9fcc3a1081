// Small dialogs that ask for a text or for names.
#pragma once
#include "core/board/codes.h"

#include <QDialog>
#include <array>
#include <string>
#include <vector>

class BaseBoard;
class QDialogButtonBox;
class QLineEdit;
class QTextEdit;

namespace nuvik {

// OK and Cancel, which close the dialog. A third button is added when they are in its layout: before, Tab
// would no longer reach them all.
QDialogButtonBox* createButtons(QDialog*);

// The name of a person who plays; false: nobody plays that side, or nothing was entered.
bool askPlayerName(QWidget* parent, BaseBoard&, STONE);

// One line of a list is chosen: its index, -1 for none. The list begins with one marked.
int chooseItem(QWidget* parent, QString const& title, QString const& label,
               std::vector<std::wstring> const& items, int marked = 0);

} // namespace nuvik

// A text of several lines.
class MyInput : public QDialog {
    Q_OBJECT

public:
    MyInput(QWidget* parent, QString const& title, std::wstring const& text);
    std::wstring getText() const;

private:
    QTextEdit* m_pText;
};

// The names of two people who play each other.
class GamePlayers : public QDialog {
    Q_OBJECT

public:
    GamePlayers(QWidget* parent, BaseBoard&);
    void accept() override;

private:
    BaseBoard& m_board;
    std::array<QLineEdit*, 2> m_names;
};
