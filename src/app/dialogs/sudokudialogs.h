// The two ways to a sudoku that isn't made on the spot: from the library, and typed in.
#pragma once

#include <QDialog>

class QLabel;
class QLineEdit;

// Asks for a level of the library, and starts one of its puzzles.
void myInputListSudokuRun(QWidget* parent);

// A puzzle and, if it is known, its solution, each as a line of 81 characters.
class EnterSudoku : public QDialog {
    Q_OBJECT

public:
    explicit EnterSudoku(QWidget* parent);
    void start();
    void accept() override;

private:
    void preview();

    QLineEdit* m_pPuzzle;
    QLineEdit* m_pSolution;
    QLabel* m_pPreview;
};
