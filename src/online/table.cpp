#include "online/table.h"

#include "base/logger.h"
#include "online/client.h"
#include "online/lobby.h"

#include <chrono>
#include <utility>

using namespace std::chrono_literals;

namespace online {

namespace {

QString const ROBOT = "puzzlebot";
constexpr int WORDS_KEPT = 3;
constexpr int SECONDS_BETWEEN_CLAIMS = 5;

} // namespace

Table::Table(MyFICSClient& client, Lobby& lobby)
    : m_client(client)
    , m_lobby(lobby) {
    connect(&client, &MyFICSClient::heard, this, [this](Record const& record) {
        if (isLineDead()) m_client.send("refresh"); // what has waited in the line tells old clocks
        m_secondsSilent = 0;
        std::visit([this](auto const& r) { on(r); }, record);
    });
    connect(&client, &MyFICSClient::loggedOut, this, [this] {
        m_otherKindGame.reset();
        drop();
    });
    m_second.setTimerType(Qt::PreciseTimer);
    connect(&m_second, &QTimer::timeout, this, &Table::onSecond);
}

bool Table::isPlaying() const { return is(Role::player) || m_otherKindGame; }

bool Table::mayMove(STONE side) const {
    return m_isShown && !m_game->end && !m_game->isSolved && m_game->side == side;
}

bool Table::isPaused() const {
    if (!m_isShown || !is(Role::player)) return false;
    BoardLine const& board = *m_game->board;
    return board.moveNumber > 1 && (board.minutes || board.increment) && !board.isTimed;
}

bool Table::isOpponent(QString const& name) const {
    return m_game && m_game->role == Role::player && name == m_game->players[otherSide(m_game->side)].name;
}

// ----- the clocks

int Table::secondsLeft(STONE side) const {
    BoardLine const& board = *m_game->board;
    bool const runs = m_second.isActive() && board.isTimed && side == board.toMove;
    return board.secondsLeft[side] - (runs ? int(m_sinceBoard.elapsed() / 1000) : 0);
}

// For the server each request is a sign of life. So nothing is asked for while the person may stay away
// without losing time.
bool Table::isTimeAtStake() const {
    if (!m_isShown || !is(Role::player) || isPaused()) return false;
    BoardLine const& board = *m_game->board;
    return (board.minutes || board.increment) &&
           (board.isTimed || m_game->hasMoved || board.toMove != m_game->side);
}

// Nobody tells that the line is dead, and older servers don't call a fallen flag by themselves.
void Table::onSecond() {
    if (isTimeAtStake() && ++m_secondsSilent == m_longSilence) m_client.send("refresh");
    bool const isOver = is(Role::player) && secondsLeft(otherSide(m_game->side)) < 0;
    if (isOver && !isLineDead() && --m_secondsToClaim <= 0) {
        m_secondsToClaim = SECONDS_BETWEEN_CLAIMS;
        m_client.send("flag");
    }
    emit changed();
}

// ----- what the person does

void Table::move(QString const& text) {
    m_client.send(text);
    m_game->hasMoved = is(Role::player);
    if (!std::exchange(m_game->offers, {}).empty()) emit changed(); // a move declines
}

void Table::resign() {
    if (is(Role::player)) m_client.send("resign");
}

void Table::offerDraw() {
    if (is(Role::player)) m_client.ask("draw");
}

void Table::offerAbort() {
    if (is(Role::player)) m_client.ask("abort");
}

std::optional<Offer> Table::takeOffer() {
    if (!m_game || m_game->offers.empty()) return {};
    Offer const offer = m_game->offers.front();
    m_game->offers.erase(m_game->offers.begin());
    emit changed();
    return offer;
}

// A bare "accept" would take whatever else is open.
void Table::accept() {
    if (std::optional<Offer> const offer = takeOffer())
        m_client.ask((offer->word + ' ' + offer->halfMoves).trimmed());
}

void Table::decline() {
    if (std::optional<Offer> const offer = takeOffer()) m_client.ask("decline " + offer->word);
}

bool Table::refuseWhilePlaying() {
    if (isPlaying()) emit notice(tr("Finish your own game first."));
    return isPlaying();
}

void Table::observe(int number) {
    if (refuseWhilePlaying()) return;
    leave();
    m_client.ask(QString("observe %1").arg(number));
}

void Table::askForPuzzle() {
    if (refuseWhilePlaying()) return;
    leave();
    m_client.ask("tell " + ROBOT + " getmate");
}

void Table::askForSolution() {
    if (is(Role::solver)) m_client.send("tell " + ROBOT + " solve");
}

void Table::leave() {
    if (is(Role::player)) return;
    if (is(Role::observer)) m_client.send("unobserve");
    if (is(Role::solver)) {
        if (!m_game->isSolved) m_client.send("tell " + ROBOT + " stop");
        m_client.send("unexamine");
    }
    drop();
}

void Table::drop() {
    m_second.stop();
    m_secondsSilent = 0;
    if (m_game) m_words.clear();
    m_game.reset();
    if (std::exchange(m_isShown, false)) emit left();
}

// ----- how a game begins

void Table::await(Role role, int number) {
    drop();
    m_game = ServerGame();
    m_game->role = role;
    m_game->number = number;
}

void Table::on(GameBegan const& game) {
    if (!m_client.isMe(game.names[STONE_X]) && !m_client.isMe(game.names[STONE_O])) return;
    leave();
    if (!game.isPlainChess) {
        m_otherKindGame = game.number;
        return emit notice(
            tr("This is a game of %1. Only plain chess is drawn on the board.").arg(game.kind));
    }
    await(Role::player, game.number);
    m_words.clear();
    m_game->isResumed = game.isResumed;
    m_game->side = m_client.isMe(game.names[STONE_X]) ? STONE_X : STONE_O;
    m_game->players = m_pairing.players;
    seat(game.names);
}

void Table::on(ObservingBegan const& game) {
    if (refuseWhilePlaying()) return m_client.send("unobserve");
    if (is(Role::solver)) leave();
    await(Role::observer, game.number);
    m_words.clear();
}

void Table::on(PuzzleBegan const& game) {
    if (isPlaying()) return;
    if (is(Role::observer) && m_game->number != game.number) leave();
    await(Role::solver, game.number);
}

void Table::on(BoardLine const& line) {
    bool const isDrawn = m_game && !m_game->end && line.number == m_game->number;
    // Others are news only if the person plays or asks for them in the console: a game just left still sends.
    if (isDrawn || (line.number != m_otherKindGame && !m_client.isTypedAnswerDue())) m_client.hideLine();
    if (!isDrawn) {
        mylb::Logger::me().println(L"Chess server, a board of another game: ", line.number);
        return;
    }
    // The clocks may have been asked for just before the person's move.
    bool const isBeforeMove =
        std::exchange(m_game->hasMoved, false) && line.halfMoves() == m_game->board->halfMoves();
    bool const isFirst = !std::exchange(m_game->board, line);
    m_sinceBoard.start();
    if (isBeforeMove) return emit changed();
    if (m_isShown || m_game->role != Role::observer) return show();
    if (m_lobby.findGame(line)) return showObserved();
    if (isFirst) m_lobby.refresh(List::games); // only the list tells what kind of game it is
}

// The game has ended before the question for its clocks came.
void Table::on(NoBoard const&) {
    if (!m_client.isTypedAnswerDue()) m_client.hideLine();
}

void Table::on(ListEnd const& end) {
    if (end.list == List::games && is(Role::observer) && m_game->board && !m_isShown) showObserved();
}

void Table::showObserved() {
    ListedGame const* const listed = m_lobby.findGame(*m_game->board);
    if (listed && !listed->isPlainChess) {
        leave();
        return emit notice(tr("That game isn't plain chess, and isn't drawn on the board."));
    }
    if (listed) m_game->players = listed->players;
    show();
}

// They may have changed sides.
void Table::seat(std::array<QString, 2> const& names) {
    std::array<Person, 2>& players = m_game->players;
    if (players[STONE_X].name == names[STONE_O]) std::swap(players[STONE_X], players[STONE_O]);
    for (STONE const side : {STONE_X, STONE_O})
        if (players[side].name != names[side]) players[side] = {names[side], {}, {}};
}

void Table::show() {
    BoardLine const& board = *m_game->board;
    if (m_game->role != Role::solver) m_second.start(1s);
    m_secondsToClaim = 0;
    if (m_game->role == Role::player) {
        seat(board.names);
        if (isSide(board.playersSide)) m_game->side = board.playersSide;
    } else {
        for (STONE const side : {STONE_X, STONE_O}) m_game->players[side].name = board.names[side];
    }
    if (m_game->role == Role::solver) {
        bool const isBlack = board.names[STONE_O] == m_client.name();
        bool const isNamed = isBlack != (board.names[STONE_X] == m_client.name());
        if (isNamed || !m_isShown) m_game->side = !isNamed ? board.toMove : isBlack ? STONE_O : STONE_X;
    }
    bool const isFirst = !std::exchange(m_isShown, true);
    if (isFirst) emit began();
    emit boardCame();
    if (isFirst && m_game->isResumed) m_client.send("moves");
}

void Table::on(MoveRow const& row) {
    if (!is(Role::player) || !m_game->isResumed) return;
    if (row.number == 1) m_game->earlierMoves.clear();
    for (QString const& move : row.moves)
        if (!move.isEmpty()) m_game->earlierMoves += move;
}

void Table::on(MoveListEnd const&) {
    if (m_isShown && is(Role::player) && std::exchange(m_game->isResumed, false)) emit earlierMovesCame();
}

// ----- in a game

void Table::on(MoveRefused const& refusal) {
    if (m_isShown && !m_game->end) emit moveRefused(refusal.reason);
}

void Table::on(ClockTold const& clock) {
    if (!m_isShown || !is(Role::player)) return;
    m_sinceBoard.start();
    m_game->board->isTimed = clock.runs;
    emit changed();
}

void Table::on(Offer const& offer) {
    if (!is(Role::player) || !isOpponent(offer.name)) return;
    std::erase_if(m_game->offers, [&](Offer const& old) { return old.word == offer.word; });
    m_game->offers.push_back(offer);
    emit changed();
}

void Table::on(OfferClosed const& closed) {
    if (!is(Role::player) || !isOpponent(closed.name)) return;
    std::erase_if(m_game->offers, [&](Offer const& old) { return old.word == closed.word; });
    if (!closed.text.isEmpty()) add(closed.text);
    emit changed();
}

void Table::add(QString const& words) {
    m_words += words;
    if (m_words.size() > WORDS_KEPT) m_words.removeFirst();
}

void Table::on(Words const& words) {
    bool const isServer = words.name.isEmpty();
    bool const isRobot = words.name == ROBOT && (!m_isShown || is(Role::solver));
    QString const text = isServer || isRobot ? words.text : words.name + ": " + words.text;
    if (isServer && !(m_isShown && is(Role::player))) return emit notice(text);
    if (!isServer && !isRobot && !isOpponent(words.name)) {
        if (words.isPrivate) emit notice(text);
        return;
    }
    if (words.isContinued && !m_words.isEmpty()) m_words.removeLast();
    add(text);
    if (isRobot && !m_game) emit notice(words.text); // why no puzzle comes
    if (isRobot && m_isShown && words.text.startsWith("You solved") && !std::exchange(m_game->isSolved, true))
        emit solved();
    emit changed();
}

void Table::on(GameEnded const& end) {
    if (m_otherKindGame == end.number) {
        m_otherKindGame.reset();
        return emit notice(end.reason + ' ' + end.score);
    }
    if (!m_game || m_game->end || m_game->number != end.number) return;
    if (!m_isShown) {
        drop();
        return emit notice(end.reason + ' ' + end.score);
    }
    m_game->board->secondsLeft = {secondsLeft(STONE_X), secondsLeft(STONE_O)};
    m_second.stop();
    m_game->offers.clear();
    m_game->end = end;
    emit ended();
}

void Table::on(ObservingEnded const& game) {
    if (is(Role::observer) && m_game->number == game.number) drop();
}

} // namespace online
