// The one game of the chess server that is on the board: the person's own, an observed one, or a puzzle. Only
// the server begins and ends it, and the person's own comes first.
#pragma once
#include "online/records.h"

#include <QElapsedTimer>
#include <QObject>
#include <QStringList>
#include <QTimer>
#include <optional>

class MyFICSClient;

namespace online {

class Lobby;

enum class Role { player, observer, solver };

struct ServerGame {
    Role role = Role::player;
    int number = 0;
    std::array<Person, 2> players;
    STONE side = STONE_FREE;        // the person's
    std::optional<BoardLine> board; // the last one
    bool hasMoved = false;          // a player, since then
    bool isResumed = false;
    QStringList earlierMoves;  // of a resumed game, in short notation
    std::vector<Offer> offers; // the opponent's, until they are answered
    std::optional<GameEnded> end;
    bool isSolved = false;
};

class Table : public QObject {
    Q_OBJECT

public:
    Table(MyFICSClient&, Lobby&);

    // Null until its first board has come. An ended game stays until it is left.
    ServerGame const* game() const { return m_isShown ? &*m_game : nullptr; }
    bool isPlaying() const; // leaving the server now would lose a game
    bool mayMove(STONE) const;
    int secondsLeft(STONE) const;
    bool isPaused() const; // by both players' consent
    bool isLineDead() const { return m_secondsSilent >= m_longSilence + m_timeToAnswer; }
    // The last words of the robot, or of the opponent and what the server answers.
    QStringList const& words() const { return m_words; }

    void move(QString const& text);
    void resign();
    void offerDraw();
    void offerAbort();
    void accept(); // both: the offer that came first
    void decline();

    void observe(int number);
    void askForPuzzle();
    void askForSolution();
    void leave(); // anything but a game that is being played

    int m_longSilence = 15, m_timeToAnswer = 5; // in seconds of the person's own game

signals:
    void began();
    void boardCame();
    void earlierMovesCame(); // of a resumed game
    void moveRefused(QString const& reason);
    void ended();
    void solved();
    void left();
    void changed(); // clocks, offer, words
    void notice(QString const& text);

private:
    void on(Pairing const& pairing) { m_pairing = pairing; }
    void on(GameBegan const&);
    void on(ObservingBegan const&);
    void on(ObservingEnded const&);
    void on(PuzzleBegan const&);
    void on(ListEnd const&);
    void on(BoardLine const&);
    void on(NoBoard const&);
    void on(MoveRefused const&);
    void on(ClockTold const&);
    void on(MoveRow const&);
    void on(MoveListEnd const&);
    void on(Offer const&);
    void on(OfferClosed const&);
    void on(Words const&);
    void on(GameEnded const&);
    template<class Other>
    void on(Other const&) {}

    bool is(Role role) const { return m_game && m_game->role == role && !m_game->end; }
    bool isOpponent(QString const& name) const;
    bool refuseWhilePlaying();
    void await(Role, int number);
    void show();
    void showObserved();
    void drop();
    void seat(std::array<QString, 2> const& names);
    void add(QString const& words);
    std::optional<Offer> takeOffer();
    bool isTimeAtStake() const;
    void onSecond();

    MyFICSClient& m_client;
    Lobby& m_lobby;
    std::optional<ServerGame> m_game;
    bool m_isShown = false;
    std::optional<int> m_otherKindGame; // the person plays it in the console
    Pairing m_pairing;
    QStringList m_words;
    QElapsedTimer m_sinceBoard;
    QTimer m_second;
    int m_secondsToClaim = 0, m_secondsSilent = 0;
};

} // namespace online
