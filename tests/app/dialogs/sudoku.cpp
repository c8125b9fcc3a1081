// Sudokus from the library and typed in, through the window.
#include "games/sudoku/sudoku.h"
#include "app/dialogs/sudokudialogs.h"
#include "app/start/qtext.h"
#include "app/testwindow.h"
#include "base/messages.h"
#include "games/sudoku/library.h"
#include "store/databasestore.h"
#include "wide.h"

#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QMessageBox>
#include <QRegularExpression>
#include <QTimer>

namespace {

// Answers the next dialog that waits.
void answer(std::function<void(QDialog&)> const& look) {
    QTimer::singleShot(0, [look] {
        auto* const dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
        REQUIRE(dialog);
        look(*dialog);
        dialog->accept();
    });
}

} // namespace

TEST_CASE("the library of sudokus is full on the first day") {
    TestWindow w;
    DatabaseStore store;
    GameStore::use(&store);
    nuvik::startDatabase(w.program.getResourceFile(L"x.db"), w.program.m_dbVersion);
    QStringList rows;
    answer([&](QDialog& dialog) {
        auto* const list = dialog.findChild<QListWidget*>();
        for (int row = 0; row < list->count(); ++row) rows << list->item(row)->text();
        list->setCurrentRow(4);
    });
    w.env.execute(Sudoku::SELECT_PUZZLE);
    CHECK(rows.join(',').toStdWString() ==
          L"53-Baby Count:100,45-Beginner Count:100,38-Freshman Count:100,"
          L"33-Amateur Count:100,28-Apprentice Count:100,25-Intermediate Count:100");
    CHECK(w.base.m_pBoard->m_totals[STONE_FREE] == 53);

    nuvik::saveSudoku(L"12x", L"", 30);
    CHECK(sudoku::shelves()[1].label == L"51-Beginner Count:1");
    CHECK_FALSE(sudoku::pickPuzzle(30));
    GameStore::use(nullptr);
}

TEST_CASE("a typed sudoku is previewed and played") {
    TestWindow w;
    w.env.execute(Sudoku::ENTER_PUZZLE);
    auto& dialog = w.window->windows().get<EnterSudoku>();
    auto const refusal = [&] {
        QString text;
        answer([&](QDialog& box) { text = static_cast<QMessageBox&>(box).text(); });
        dialog.accept();
        return text;
    };
    auto* const puzzle = dialog.findChild<QLineEdit*>("txtPuzzle");
    auto* const solution = dialog.findChild<QLineEdit*>("txtSolution");
    CHECK(refusal() == "Invalid puzzle, length must be equal to 81");
    puzzle->setText(QString(". 7").leftJustified(81, '0'));
    CHECK(refusal() == text(mylb::getText(L"sudoku_many_solutions")));
    puzzle->setText(QString("7 7").leftJustified(81, '0'));
    CHECK(refusal() == text(mylb::getText(L"sudoku_no_solution")));

    // As other programs and web pages write it.
    QString const cells = "53..7....6..195....98....6.8...6...34..8.3..17...2...6.6....28....419..5....8..79";
    QString lines, frame = "+-------+-------+-------+\n";
    for (int row = 0; row < 9; ++row) {
        lines += cells.mid(9 * row, 9) + "\r\n";
        for (int cell = 0; cell < 9; ++cell) frame += (cell % 3 ? " " : "| ") + cells.mid(9 * row + cell, 1);
        frame += row % 3 == 2 ? " |\n+-------+-------+-------+\n" : " |\n";
    }
    for (QString const& pasted :
         {lines, QString(lines).replace('.', ' '), QString(lines).replace('.', '-'), frame}) {
        puzzle->clear();
        puzzle->insert(pasted);
        CHECK(puzzle->text().replace(QRegularExpression("[ -]"), ".") == cells);
    }
    solution->setText("123");
    CHECK(refusal() == "Invalid solution, length must be equal to 81");
    solution->setText(QString(81, '1'));
    CHECK(refusal() == text(mylb::getText(L"sudoku_wrong_solution")));
    solution->clear();
    dialog.findChild<QPushButton*>("cmdPreview")->click();
    CHECK(dialog.findChild<QLabel*>("lblPreview")->text().contains(">7<"));

    dialog.accept();
    CHECK_FALSE(dialog.isVisible());
    CHECK(w.cell(L"a2")->m_mark == 6);
}
