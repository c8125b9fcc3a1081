// "Enter Game Info": puts the game on the board into the archive, as one of "My Games" without a result.
#pragma once
#include "app/widgets/windows.h"

#include <QDialog>
#include <array>

class QLineEdit;
class QPlainTextEdit;

class MyDatabaseGame : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    explicit MyDatabaseGame(Windows&);

    void start(); // not while the computer thinks
    void accept() override;
    void onNewGame() override { close(); }
    void onMove() override;

private:
    std::wstring save(); // why not, empty: it is saved

    Windows& m_windows;
    bool m_hadMoves = false;           // the game for which it was opened
    std::array<QLineEdit*, 2> m_names; // by side
    QPlainTextEdit* m_pComment;
};
