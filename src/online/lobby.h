// Who is on the chess server and wants to play: its three lists, the person's seek, and challenges.
#pragma once
#include "online/records.h"

#include <QObject>
#include <map>

class MyFICSClient;

namespace online {

class Lobby : public QObject {
    Q_OBJECT

public:
    explicit Lobby(MyFICSClient&);

    // The list is emptied and fills as its rows come: not every server tells where it ends.
    void refresh(List);
    std::vector<Seek> seeks() const; // this and the next: what can be played and watched here
    std::vector<ListedGame> games() const;
    std::vector<ListedPlayer> const& players() const { return m_players; }
    ListedGame const* findGame(BoardLine const&) const; // of any kind; null: it isn't listed

    void seek(Terms const&);
    void unseek();
    bool isSeeking() const { return m_isSeeking; }
    void play(int seek);
    void challenge(QString const& name, Terms const&);

    std::vector<Challenge> const& challenges() const { return m_challenges; } // the oldest first
    void accept() { answer("accept"); }                                       // both: the oldest
    void decline() { answer("decline"); }

signals:
    void listChanged(online::List);
    void changed(); // the seek or the challenges
    void challenged(online::Challenge const&);

private:
    struct ListState {
        bool isComplete = false; // another row begins the list anew
        bool isChanged = false;
    };

    void on(Seek const&);
    void on(ListedGame const&);
    void on(PlayerRow const&);
    void on(ListEnd const&);
    void on(SeekPosted const&);
    void on(Challenge const&);
    void on(GameBegan const&);
    template<class Other>
    void on(Other const&) {}

    ListState& state(List list) { return m_lists[int(list)]; }
    void clear(List);
    void beforeRow(List);
    void tellChanges();
    void answer(QString const& word);
    void forgetRequests();

    MyFICSClient& m_client;
    std::map<int, Seek> m_seeks; // this and the next by number
    std::map<int, ListedGame> m_games;
    std::vector<ListedPlayer> m_players;
    std::array<ListState, 3> m_lists;
    std::vector<Challenge> m_challenges;
    bool m_isSeeking = false;
};

} // namespace online
