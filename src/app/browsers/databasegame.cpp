#include "app/browsers/databasegame.h"

#include "app/browsers/dbdialog.h"
#include "app/browsers/telling.h"
#include "app/dialogs/input.h"
#include "app/start/qtext.h"
#include "core/files/replay.h"
#include "core/play/computerpause.h"
#include "core/play/netclient.h"
#include "core/play/shownote.h"
#include "store/archive.h"
#include "store/lifecycle.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLineEdit>
#include <QPlainTextEdit>

namespace {

// While it lives, the game's text holds the moves up to the one shown: those that the archive takes.
struct MovesShown {
    MovesShown() { game.saveGame(true); }
    ~MovesShown() { game.keepGame(); }

    BaseGame& game = *XBase::me()->m_pGame;
};

QString usualName(STONE side) {
    auto const& players = XBase::me()->m_pBoard->m_players;
    if (players[side].kind != player_MAN) return "Computer"; // also where it plays on in an opened game
    BaseGame const& game = *XBase::me()->m_pGame;
    if (game.hasPlayerNames()) return text(game.m_playerNames[side]);
    return text(players[side].name(players[STONE_X].kind == players[STONE_O].kind ? L"Man" : L"You"));
}

} // namespace

MyDatabaseGame::MyDatabaseGame(Windows& windows)
    : QDialog(windows.mainWindow())
    , m_windows(windows)
    , m_names{new QLineEdit, new QLineEdit}
    , m_pComment(new QPlainTextEdit) {
    setWindowTitle(tr("Enter Game Info"));
    m_pComment->setPlaceholderText(tr("Comment"));
    m_pComment->setTabChangesFocus(true);
    auto* const form = new QFormLayout(this);
    form->addRow(tr("1st player:"), m_names[STONE_X]);
    form->addRow(tr("2nd player:"), m_names[STONE_O]);
    form->addRow(m_pComment);
    form->addRow(nuvik::createButtons(this));
    resize(460, 300);
}

void MyDatabaseGame::start() {
    BaseGame const& game = *XBase::me()->m_pGame;
    m_hadMoves = XEngine::pMe->m_historyLength > 0;
    bool const isArchived = !game.hasPlayerNames() && nuvik::findCommentedGame(MovesShown().game);
    for (STONE const side : {STONE_X, STONE_O})
        m_names[side]->setText(isArchived ? QString() : usualName(side));
    m_pComment->clear();
    m_names[STONE_X]->setFocus();
    m_names[STONE_X]->selectAll();
    show();
    raise();
    activateWindow();
}

void MyDatabaseGame::accept() {
    if (nuvik::refusedOnServer()) return;
    if (std::wstring const refusal = save(); !refusal.empty()) return nuvik::warn(refusal);
    QDialog::accept();
    nuvik::showNote(L"Saved");
    MyDBDialog::onArchiveChanged(m_windows);
}

std::wstring MyDatabaseGame::save() {
    ComputerPause const pause;
    if (XEngine::pMe->m_moveNumber == 0 || BaseBoard::pMe->m_setupState == setup_EDITING)
        return L"There are no moves to save";
    MovesShown const shown;
    nuvik::OpenDB const database; // one wait for a lock
    if (nuvik::isGameInArchive(shown.game)) return L"This game is in the database already";
    std::wstring const nameX = m_names[STONE_X]->text().toStdWString(),
                       nameO = m_names[STONE_O]->text().toStdWString(),
                       comment = m_pComment->toPlainText().toStdWString();
    int const known = nuvik::findCommentedGame(shown.game);
    GAME_RESULT const result = nuvik::shownMove() < 0 ? shown.game.m_result : result_NONE;
    bool const isSaved = known ? nuvik::updateGameInArchive(known, shown.game, nameX, nameO, comment)
                               : nuvik::saveGameInArchive(shown.game, result, nameX, nameO, comment);
    return isSaved ? L"" : g_XDB.cannotWrite();
}

// What is typed there belongs to a game that is over: the next one has begun.
void MyDatabaseGame::onMove() {
    if (m_hadMoves && XEngine::pMe->m_historyLength == 0) close();
}
