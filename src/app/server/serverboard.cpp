#include "app/server/serverboard.h"

#include "base/logger.h"
#include "base/text.h"
#include "core/play/shownote.h"
#include "core/play/store.h"
#include "core/play/xbase.h"
#include "games/chess/chess.h"
#include "store/archive.h"

#include <QScopedValueRollback>

#include <algorithm>

using online::Role;

namespace {

constexpr int WITH_FIFTY_MOVE_RULE = 0, WITHOUT_IT = 1;                // sub-codes of chess
constexpr std::string_view LETTERS = "-PKN-BRQ-pkn-brq";               // by ChessPiece
constexpr GAME_MODE MODES[] = {mode_ONLINE, mode_OBSERVE, mode_LOBBY}; // by Role

// Null: no game of chess has such a position.
std::optional<ChessBoard> positionOf(online::BoardLine const& line) {
    ChessBoard board;
    for (int square = 0; square < 64; ++square)
        if (int const piece = int(LETTERS.find(line.squares[square]))) board.put(square, piece);
    int castle = 0;
    for (int right = 0; right < 4; ++right) castle |= line.mayCastle[right] << right;
    int const passedRank = line.toMove == STONE_X ? 5 : 2;
    int const passed = line.doubleStepFile < 0 ? 0 : passedRank * 8 + line.doubleStepFile;
    board.setState(line.toMove, castle, passed, line.quietMoves);
    return ChessBoard().fromFEN(board.toFEN()) ? std::optional(board) : std::nullopt;
}

bool isSame(ChessBoard const& a, ChessBoard const& b) {
    return a.sideToMove == b.sideToMove && std::ranges::equal(a.squares, b.squares);
}

ChessBoard after(ChessBoard board, ChessMove move) {
    board.makeMove(move);
    return board;
}

int promotionOf(XMoveH const& move) {
    return move.typeTo != move.typeFrom ? nuvik::chessTypeToInt(STONE_X, move.typeTo) : chess_QUEEN;
}

ChessMove moveOf(ChessBoard const& board, XMoveH const& move) {
    return board.findMove(move.from, move.to, promotionOf(move));
}

} // namespace

ServerBoard::ServerBoard(XBase& base, online::Table& table)
    : m_base(base)
    , m_table(table) {
    connect(&table, &online::Table::began, this, &ServerBoard::begin);
    connect(&table, &online::Table::boardCame, this, &ServerBoard::follow);
    connect(&table, &online::Table::earlierMovesCame, this, &ServerBoard::playEarlierMoves);
    connect(&table, &online::Table::changed, this, &ServerBoard::showClocks);
    connect(&table, &online::Table::ended, this, &ServerBoard::end);
    connect(&table, &online::Table::left, this, [this] { m_loan.reset(); });
    connect(&table, &online::Table::moveRefused, this, [this](QString const& reason) {
        follow();
        m_base.m_pBoard->setPrompt(reason.toStdWString(), false);
        m_base.sound(sound_REFUSED);
    });
    connect(&table, &online::Table::solved, this, [this] {
        m_base.sound(sound_WON);
        nuvik::showNote(L"Solved");
    });
}

// ----- what the core and the window ask

bool ServerBoard::isOwnTurn() const { return m_table.mayMove(m_base.m_engine.m_sideToMove); }

void ServerBoard::doMove(XMoveH const& move) {
    m_positions.push_back(after(m_positions.back(), moveOf(m_positions.back(), move)));
    QString text =
        QString::fromStdString(ChessBoard::squareName(move.from) + ChessBoard::squareName(move.to));
    if (move.typeTo != move.typeFrom) text += QString('=') + LETTERS[promotionOf(move) | chess_BLACK];
    m_table.move(text);
    showClocks();
}

std::wstring ServerBoard::getPlayersName(STONE side) const {
    online::Person const& player = game().players[side];
    return (player.rating.isEmpty() ? player.name : player.name + " (" + player.rating + ')').toStdWString();
}

void ServerBoard::leave() {
    QString const lastWords =
        game().role == Role::solver ? m_table.words().value(m_table.words().size() - 1) : "";
    m_table.leave();
    if (!lastWords.isEmpty()) nuvik::showNote(lastWords.toStdWString());
}

// ----- what the server says

void ServerBoard::begin() {
    m_loan.emplace(m_base, *this);
    QScopedValueRollback const acting(m_isActing, true);
    m_base.setMode(MODES[int(game().role)]);
    m_base.m_pGame->setSubCodeOfThisGame(WITH_FIFTY_MOVE_RULE);
    setUp(ChessBoard::start(), 0);

    seatPlayers();
    m_puzzle.clear();
    m_puzzle.m_gameCode = game_CHESS;
    if (game().role == Role::solver) m_base.m_pPuzzle = &m_puzzle;
    if (m_base.m_pEnv) m_base.m_pEnv->onNewGame(m_base.m_pGame);
}

// They may agree to change sides.
void ServerBoard::seatPlayers() {
    m_side = game().side;
    BaseBoard& board = *m_base.m_pBoard;
    board.setRowStartFromTop(isSide(game().side) ? game().side == STONE_O : game().board->isBlackBelow);
    for (STONE const side : {STONE_X, STONE_O})
        board.m_players[side].setName(game().players[side].name.toStdWString());
}

void ServerBoard::follow() {
    std::optional<ChessBoard> const position = positionOf(*game().board);
    if (!position) {
        mylb::Logger::me().println(L"Chess server, an impossible position: ", game().board->squares);
        return;
    }
    QScopedValueRollback const acting(m_isActing, true);
    int const halfMoves = game().board->halfMoves();
    bool const isReached =
        takeBackTo(*position, halfMoves) || isSame(*position, m_positions.back()) || playTo(*position);
    if (!isReached) setUp(*position, halfMoves);

    if (game().role == Role::player && game().side != m_side) seatPlayers();
    XEngine const& engine = m_base.m_engine;
    if (m_base.m_pPuzzle) {
        m_puzzle.m_steps.clear();
        for (int i = 0; i < engine.m_moveNumber; ++i)
            m_puzzle.m_steps.push_back(
                {engine.m_history[i].from, engine.m_history[i].to, engine.m_history[i].typeTo});
    }
    showClocks();
    if (m_base.m_pEnv) m_base.m_pEnv->repaint();
}

bool ServerBoard::takeBackTo(ChessBoard const& position, int halfMoves) {
    XEngine& engine = m_base.m_engine;
    int const kept = halfMoves - m_firstHalfMove;
    if (kept < 0 || kept >= engine.m_moveNumber || !isSame(m_positions[kept], position)) return false;
    engine.back(true, engine.m_moveNumber - kept);
    engine.m_historyLength = kept;
    m_positions.resize(kept + 1);
    return true;
}

bool ServerBoard::playTo(ChessBoard const& position) {
    XEngine& engine = m_base.m_engine;
    if (engine.m_moveNumber >= MAX_HISTORY - 2) return false; // room for the person's answer
    ChessBoard const now = m_positions.back();
    ChessMove moves[MAX_CHESS_MOVES];
    ChessMove* const end = now.legalMoves(moves);
    ChessMove const* const move =
        std::find_if(moves, end, [&](ChessMove tried) { return isSame(after(now, tried), position); });
    if (move == end) return false;

    engine.interrupt(); // the move before may still be sliding
    XMove const played{move->from(), move->to(), nuvik::intToStoneType(move->promotion())};
    if (engine.doMove(mtype_PERMANENT, played) == move_INVALID) return false;
    m_positions.push_back(after(now, *move));
    return true;
}

void ServerBoard::setUp(ChessBoard const& position, int halfMoves) {
    m_base.m_engine.startNewGame({}, {}); // not with the person's choice of rules
    if (position.toFEN() != ChessBoard::start().toFEN())
        m_base.m_pGame->fromFEN(mylb::stdStringToUnicodeString(position.toFEN()));
    m_positions = {position};
    m_firstHalfMove = halfMoves;
}

// The board began where the game was adjourned. What was played before goes before what came since.
void ServerBoard::playEarlierMoves() {
    QStringList const earlier = game().earlierMoves.mid(0, m_firstHalfMove);
    if (earlier.isEmpty() || earlier.size() < m_firstHalfMove) return;
    ChessBoard const shown = m_positions.back();
    std::wstring const since = m_base.movesToString(false);
    QScopedValueRollback const acting(m_isActing, true);
    m_base.movesFromString(earlier.join(',').toStdWString() + L',' + since, {}, {},
                           m_base.m_pGame->getMoveNotation(), true);

    XEngine const& engine = m_base.m_engine;
    m_firstHalfMove = 0;
    m_positions = {ChessBoard::start()};
    for (int i = 0; i < engine.m_moveNumber; ++i)
        m_positions.push_back(after(m_positions.back(), moveOf(m_positions.back(), engine.m_history[i])));
    if (!isSame(m_positions.back(), shown)) follow();
    showClocks();
}

// The allowance is all the time that a side has been given so far.
void ServerBoard::showClocks() {
    if (!m_loan) return;
    BaseGame& chess = *m_base.m_pGame;
    online::BoardLine const& line = *game().board;
    for (STONE const side : {STONE_X, STONE_O}) {
        int const movesMade = (line.halfMoves() + (side == STONE_X)) / 2;
        double const given = line.minutes * 60.0 + double(line.increment) * std::max(movesMade - 1, 0);
        chess.m_timeAllowance[side] = std::max(given, double(line.secondsLeft[side]));
        chess.m_usedTime[side] = chess.m_timeAllowance[side] - std::max(m_table.secondsLeft(side), 0);
    }
    if (m_base.m_pEnv) m_base.m_pEnv->refreshControls();
}

// ----- the end

void ServerBoard::end() {
    follow(); // a move that came too late is no part of the game
    online::GameEnded const& end = *game().end;
    nuvik::showNote((end.result == result_NONE ? end.reason : end.reason + "  " + end.score).toStdWString());
    if (game().role != Role::player || end.result == result_NONE) return;
    bool const isWon = end.result == (game().side == STONE_X ? result_X_WON : result_O_WON);
    m_base.sound(end.result == result_DRAW ? sound_DRAW : isWon ? sound_WON : sound_LOST);
    archive();
}

void ServerBoard::archive() {
    BaseGame& chess = *m_base.m_pGame;
    GAME_RESULT const result = game().end->result;
    bool const wentOn = std::any_of(m_positions.begin(), m_positions.end() - 1, [](ChessBoard const& board) {
        return board.fiftyMoveCount >= FIFTY_MOVES;
    });
    if (wentOn) chess.setSubCodeOfThisGame(WITHOUT_IT); // so that it can be replayed
    chess.m_result = result;
    chess.saveGame(true);
    if (!nuvik::isGameInArchive(chess))
        return GameStore::me().saveEndedGame(chess, result, player_MAN, player_MAN, win_MAN, nullptr);
    // The same moves, on another day or against somebody else, are another game.
    nuvik::saveGameInArchive(chess, result, game().players[STONE_X].name.toStdWString(),
                             game().players[STONE_O].name.toStdWString(), L"my");
}
