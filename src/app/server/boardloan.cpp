#include "app/server/boardloan.h"

#include "core/play/netclient.h"
#include "core/play/store.h"
#include "core/play/xbase.h"

BoardLoan::BoardLoan(XBase& base, MyNetClient& client)
    : m_base(base)
    , m_rowsFromTop(base.m_pBoard->m_rowsFromTop) {
    BaseBoard& board = *base.m_pBoard;
    XEngine& engine = base.m_engine;
    engine.interrupt();
    engine.endMatch(); // as any other game does
    m_players = board.m_players;
    if (board.m_setupState == setup_EDITING) m_halfSetUp = board.saveToString(board.sideToMove());
    base.leaveSetup();
    MyMenuP::closeTextPage();
    if (base.m_mode != mode_NEW_GAME && base.m_mode != mode_GAME_OVER) base.setMode(mode_PLAY);
    GameStore::me().saveAttributes(); // nothing is stored during the loan

    m_own = nuvik::takeGame();
    m_mode = base.m_mode;
    BaseGame& chess = *base.getGame(game_CHESS);
    m_chess = {&chess, chess};
    show(chess);
    MyNetClient::m_pNetClient = &client;
    for (BoardPlayer& player : board.m_players) player.kind = player_MAN;
}

void BoardLoan::show(BaseGame& game) {
    m_base.m_pGame = &game;
    m_base.m_engine.setGame(&game);
}

BoardLoan::~BoardLoan() {
    BaseBoard& board = *m_base.m_pBoard;
    XEngine& engine = m_base.m_engine;
    engine.interrupt();
    engine.m_notify = false;
    MyNetClient::m_pNetClient = nullptr;
    std::ranges::fill(m_base.m_pGame->m_timeAllowance, 0);
    m_base.m_pPuzzle = nullptr;
    board.m_players = m_players;
    nuvik::restoreRecord(m_chess);
    show(*m_own.game);
    m_own.game->putBack(m_own.record);
    m_base.setMode(m_mode);
    engine.m_notify = true;

    board.setRowStartFromTop(m_rowsFromTop);
    board.setPrompt(msg_NONE, false);
    if (!m_halfSetUp.empty()) {
        board.setSetupMode(setup_EDITING);
        board.loadFromString(m_halfSetUp);
        board.m_setupSide = engine.m_sideToMove;
        board.refresh();
    }
    if (m_base.m_pEnv) m_base.m_pEnv->onNewGame(m_base.m_pGame);
}
