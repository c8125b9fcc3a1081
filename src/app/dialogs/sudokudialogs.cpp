#include "app/dialogs/sudokudialogs.h"

#include "app/dialogs/input.h"
#include "app/start/look.h"
#include "app/start/qtappl.h"
#include "core/play/xbase.h"
#include "games/settings.h"
#include "games/sudoku/library.h"
#include "games/sudoku/sudoku.h"

#include <QDialogButtonBox>
#include <QFontDatabase>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRegularExpression>
#include <QVBoxLayout>

using namespace sudoku;

namespace {

constexpr char const* BOX_COLOURS[] = {"#990000", "#009900"};

void play(Puzzle const& puzzle) {
    static_cast<Sudoku*>(XBase::me()->getGame(settings::Sudoku.code))->enterPuzzle(puzzle);
}

// A pasted puzzle may stand in lines and frames. Once 81 characters are left, these are the cells.
QString bareCells(QString text) {
    for (char const* const frame : {"\\v", "\\h", "[|\\x{2500}-\\x{257f}]", "[-+=*]"})
        if (text.size() > CELLS) text.remove(QRegularExpression(frame));
    return text;
}

Grid gridOf(QLineEdit const* line) { return Grid::fromText(line->text().toStdWString()); }

// Three rows of three parts, which are numbered from 0.
QString table(auto partOf) {
    QString html = R"(<table border="1" cellspacing="0" style="border-collapse:collapse">)";
    for (int row = 0; row < BOX; ++row) {
        html += "<tr>";
        for (int column = 0; column < BOX; ++column) html += partOf(row * BOX + column);
        html += "</tr>";
    }
    return html + "</table>";
}

QString boxTable(Grid const& grid, int box) {
    return table([&](int place) {
        int const digit = grid.digits[UNITS[FIRST_BOX + box][place]];
        return QString(
                   R"(<td width="28" align="center" style="background:%1; color:white; padding:4px 0"><b>%2</b></td>)")
            .arg(BOX_COLOURS[box % 2], digit ? QString::number(digit) : "&nbsp;");
    });
}

QLineEdit* addLine(QVBoxLayout& layout, QString const& label, char const* name) {
    auto* const line = new QLineEdit;
    line->setObjectName(name);
    line->setFont(QFontDatabase::systemFont(QFontDatabase::FixedFont));
    line->setMinimumWidth(line->fontMetrics().horizontalAdvance(QString(CELLS + 2, '0')));
    QObject::connect(line, &QLineEdit::textChanged, [line](QString const& text) {
        if (QString const cells = bareCells(text); cells.size() == CELLS && cells != text)
            line->setText(cells);
    });
    layout.addWidget(new QLabel(label));
    layout.addWidget(line);
    return line;
}

} // namespace

void myInputListSudokuRun(QWidget* parent) {
    std::vector<Shelf> const all = shelves();
    std::vector<std::wstring> labels;
    for (Shelf const& shelf : all) labels.push_back(shelf.label);
    int const row =
        nuvik::chooseItem(parent, QObject::tr("Select Sudoku level"), QObject::tr("Puzzle Size"), labels);
    if (row < 0) return;
    if (auto const puzzle = pickPuzzle(all[row].freeCells))
        play(*puzzle);
    else
        program().warning(mylb::getText(L"sudoku_damaged"));
}

EnterSudoku::EnterSudoku(QWidget* parent)
    : QDialog(parent)
    , m_pPreview(new QLabel) {
    setWindowTitle(tr("Sudoku Puzzle"));
    auto* const layout = new QVBoxLayout(this);
    m_pPuzzle = addLine(*layout, tr("Puzzle"), "txtPuzzle");
    m_pPuzzle->setPlaceholderText(tr("81 characters, row by row from the top; 0 or a dot for an empty cell"));
    m_pSolution = addLine(*layout, tr("Solution"), "txtSolution");
    m_pSolution->setPlaceholderText(tr("May be left empty"));
    m_pPreview->setObjectName("lblPreview");
    m_pPreview->setTextFormat(Qt::RichText);
    layout->addWidget(m_pPreview, 1, Qt::AlignCenter);

    QDialogButtonBox* const buttons = nuvik::createButtons(this);
    layout->addWidget(buttons);
    QPushButton* const previewButton = buttons->addButton(tr("Preview"), QDialogButtonBox::ActionRole);
    previewButton->setObjectName("cmdPreview");
    previewButton->setIcon(nuvik::icon("evaluate"));
    previewButton->setAutoDefault(false); // Return means OK, also after Tab
    connect(previewButton, &QPushButton::clicked, this, &EnterSudoku::preview);
    preview();
}

void EnterSudoku::start() {
    show();
    raise();
    activateWindow();
}

void EnterSudoku::preview() {
    Grid const grid = gridOf(m_pPuzzle);
    m_pPreview->setText(
        table([&](int box) { return "<td style=\"padding:1px\">" + boxTable(grid, box) + "</td>"; }));
}

void EnterSudoku::accept() {
    if (m_pPuzzle->text().size() != CELLS)
        return program().warning(L"Invalid puzzle, length must be equal to 81");
    if (!m_pSolution->text().isEmpty() && m_pSolution->text().size() != CELLS)
        return program().warning(L"Invalid solution, length must be equal to 81");
    Puzzle const puzzle{gridOf(m_pPuzzle), gridOf(m_pSolution)};
    Solutions const solutions = findSolutions(puzzle.givens);
    if (solutions.count == 0) return program().warning(mylb::getText(L"sudoku_no_solution"));
    if (solutions.count > 1) return program().warning(mylb::getText(L"sudoku_many_solutions"));
    if (puzzle.solution.freeCells() == 0 && puzzle.solution != solutions.first)
        return program().warning(mylb::getText(L"sudoku_wrong_solution"));
    QDialog::accept();
    play(puzzle);
}
