#include "app/browsers/openings.h"

#include "app/browsers/telling.h"
#include "app/start/qtext.h"
#include "base/text.h"
#include "core/files/replay.h"
#include "core/play/computerpause.h"
#include "core/play/netclient.h"
#include "core/play/shownote.h"
#include "core/play/xbase.h"
#include "store/openings.h"
#include "store/xdatabase.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QInputDialog>
#include <QLabel>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QPushButton>

namespace {

constexpr int FEWEST_IN_A_LIST = 15;
constexpr int LONGEST_NAME = 511;

// Empty: the person gave none.
std::wstring askName(QWidget* parent, QString const& title, QString const& label, std::wstring const& name) {
    return QInputDialog::getText(parent, title, label, QLineEdit::Normal, text(name))
        .trimmed()
        .left(LONGEST_NAME)
        .toStdWString();
}

QStringList namesInBook(BaseGame const& game) {
    QStringList names;
    for (Opening const& opening : game.m_vecOpenings) names << text(opening.name);
    return names;
}

// The texts of two lines may differ in blanks and notation.
Opening const* findLine(BaseGame& game, Opening& line) {
    BaseBoard const& board = *XBase::me()->m_pBoard;
    auto const isSame = [](GAMEMOVE const& a, GAMEMOVE const& b) {
        return a.first == b.first && a.second == b.second && a.type == b.type;
    };
    line.load(board, game);
    for (Opening& known : game.m_vecOpenings) {
        known.load(board, game);
        if (known.moves == line.moves || std::ranges::equal(known.parsedMoves, line.parsedMoves, isSame))
            return &known;
    }
    return nullptr;
}

} // namespace

bool nuvik::offersOpenings(BaseGame const& game) {
    return game.hasBook() && (*game.m_settings.openingBook || !game.m_vecOpenings.empty());
}

// The line is taken before the name is asked for: meanwhile the computer may have the board.
bool nuvik::saveOpening(Windows& windows) {
    BaseGame& game = *XBase::me()->m_pGame;
    game.isOpenings(); // a book that begins with the person's line would never get the program's
    Opening line;
    line.fromGame(game);
    auto const isUnsaved = [](std::wstring const& reason) {
        showNote(reason);
        return false;
    };
    if (line.moves.empty()) return isUnsaved(L"There are no moves to save");
    if (!game.m_boardSetup.empty()) return isUnsaved(L"An opening can't begin with a set-up position");
    if (Opening const* const known = findLine(game, line))
        return isUnsaved(L"This line is there already: " + known->name);

    line.name = askName(windows.mainWindow(), "QInputDialog::getText()", QObject::tr("Opening name:"), {});
    if (line.name.empty()) return false;
    ComputerPause const pause;
    line.id = saveOpenings(game, line);
    if (line.id == 0) return refuse(g_XDB.m_errorCode ? g_XDB.cannotWrite() : L"The opening is not saved");
    game.m_vecOpenings.push_back(std::move(line));
    showNote(L"Saved");
    if (auto* const browser = windows.find<MyOpenings>(); browser && browser->isVisible())
        browser->loadOpenings(int(game.m_vecOpenings.size()) - 1);
    return true;
}

MyOpenings::MyOpenings(QWidget* parent)
    : SideWindow(parent, "opening")
    , m_pBox(new QComboBox)
    , m_pList(new QListWidget)
    , m_pMoves(new QPlainTextEdit) {
    connect(&closeButton(), &QToolButton::clicked, this, [this] { m_pGame->m_openingIndex = -1; });
    m_commands.push_back(addButton("yes", "Use selected opening", [this] { selectOpening(); }));
    m_commands.push_back(addButton("next", "Play", [this] { play(); }));
    m_pBox->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    m_pBox->setMinimumContentsLength(24);
    addToRow(m_pBox);
    m_commands.push_back(addCommand("Delete", &MyOpenings::deleteOpening));
    m_commands.push_back(addCommand("Rename", &MyOpenings::renameOpening));

    m_pMoves->setReadOnly(true);
    auto* const middle = new QHBoxLayout;
    middle->addWidget(m_pList, 1);
    middle->addWidget(m_pMoves, 1);
    body().addLayout(middle);

    auto* const counts = new QHBoxLayout;
    auto count = m_counts.begin();
    for (char const* const caption : {"Games:", "Victory for 1st player:", "Victory for 2nd player:"}) {
        counts->addWidget(new QLabel(caption));
        counts->addWidget(*count++ = new QLabel, 1);
    }
    body().addLayout(counts);
    resize(640, 420);

    // The list holds the choice, also while the box stands in its place.
    connect(m_pBox, qOverload<int>(&QComboBox::currentIndexChanged), m_pList,
            qOverload<int>(&QListWidget::setCurrentRow));
    connect(m_pList, &QListWidget::currentRowChanged, this, &MyOpenings::showOpening);
}

QWidget* MyOpenings::addCommand(char const* text, void (MyOpenings::*run)()) {
    auto* const button = new QPushButton(text);
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, run);
    addToRow(button);
    return button;
}

void MyOpenings::start() {
    loadOpenings(XBase::me()->m_pGame->m_openingIndex);
    standBesideMainWindow(NARROWEST_LIST);
    present(windowTitle());
    m_pList->isVisible() ? m_pList->setFocus() : m_pBox->setFocus();
}

void MyOpenings::loadOpenings(int row) {
    m_pGame = XBase::me()->m_pGame;
    m_pGame->isOpenings();
    setWindowTitle(tr("Openings: %1").arg(text(m_pGame->m_displayName)));
    QStringList const& names = m_names = namesInBook(*m_pGame);
    m_pList->clear();
    m_pBox->clear();
    m_pList->addItems(names);
    m_pBox->addItems(names);
    m_pList->setVisible(names.size() >= FEWEST_IN_A_LIST);
    m_pBox->setVisible(names.size() < FEWEST_IN_A_LIST);
    m_pBox->setCurrentIndex(std::min(std::max(row, 0), names.size() - 1));
    for (QWidget* const command : m_commands) command->setEnabled(!names.empty());
    showOpening();
}

void MyOpenings::onNewGame() {
    BaseGame const& game = *XBase::me()->m_pGame;
    if (!isVisible() || &game == m_pGame) return;
    nuvik::offersOpenings(game) ? loadOpenings(game.m_openingIndex) : reject();
}

// A finished game counts for its line, and a typed command can replace the book.
void MyOpenings::onMove() {
    if (!isVisible()) return;
    namesInBook(*m_pGame) == m_names ? showOpening() : loadOpenings(m_pList->currentRow());
}

Opening* MyOpenings::shown() const {
    int const row = m_pList->currentRow();
    if (row < 0 || namesInBook(*m_pGame) != m_names) return nullptr;
    return &*std::next(m_pGame->m_vecOpenings.begin(), row);
}

void MyOpenings::showOpening() {
    Opening const none, &opening = shown() ? *shown() : none;
    QString const moves = text(nuvik::movesToRead(opening.moves));
    if (moves != m_pMoves->toPlainText()) m_pMoves->setPlainText(moves); // else it stays where it is read
    auto label = m_counts.begin();
    for (int const count : {opening.nGames, opening.xWin, opening.oWin}) (*label++)->setNum(count);
}

void MyOpenings::applyTheme() { m_theme.apply(m_pMoves); }

// ----- the commands

void MyOpenings::selectOpening() {
    m_pGame->m_openingIndex = m_pList->currentRow();
    close();
}

void MyOpenings::play() {
    if (!shown() || nuvik::refusedOnServer()) return;
    XBase& base = *XBase::me();
    base.m_engine.interrupt();
    base.m_engine.endMatch();
    shown()->play();
    if (!base.m_errorText.empty()) nuvik::showNote(base.m_errorText);
}

// While a question is open, a server may bring another game and its book.
void MyOpenings::renameOpening() {
    Opening* const opening = shown();
    if (!opening) return;
    std::wstring const name = askName(this, "Nuvik", tr("New Name:"), opening->name);
    if (opening != shown() || name.empty() || mylb::cmpi(name, opening->name) == 0) return;
    if (m_pGame->getOpening(name)) return nuvik::warn(L"Name is used");
    if (!nuvik::renameOpening(*opening, name)) return nuvik::warn(g_XDB.cannotWrite());
    loadOpenings(m_pList->currentRow());
}

void MyOpenings::deleteOpening() {
    Opening const* const opening = shown();
    if (!opening || !mylb::askToDelete(opening->name) || opening != shown()) return;
    int const row = m_pList->currentRow();
    if (!nuvik::deleteOpening(*m_pGame, row)) return nuvik::warn(g_XDB.cannotWrite());
    loadOpenings(row);
}
