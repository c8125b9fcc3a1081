#include "online/lobby.h"

#include "online/client.h"

namespace online {

namespace {

constexpr List LISTS[] = {List::seeks, List::games, List::players};
constexpr char const* LIST_COMMANDS[] = {"sought", "games", "who"};

} // namespace

Lobby::Lobby(MyFICSClient& client)
    : m_client(client) {
    connect(&client, &MyFICSClient::heard, this,
            [this](Record const& record) { std::visit([this](auto const& r) { on(r); }, record); });
    connect(&client, &MyFICSClient::said, this, &Lobby::tellChanges); // once for many rows
    connect(&client, &MyFICSClient::loggedOut, this, [this] {
        for (List const list : LISTS) clear(list);
        tellChanges();
        forgetRequests();
    });
}

// ----- the lists

void Lobby::refresh(List list) {
    clear(list);
    tellChanges();
    m_client.send(LIST_COMMANDS[int(list)]);
}

std::vector<Seek> Lobby::seeks() const {
    std::vector<Seek> plain;
    for (auto const& [number, seek] : m_seeks)
        if (seek.isPlainChess) plain.push_back(seek);
    return plain;
}

std::vector<ListedGame> Lobby::games() const {
    std::vector<ListedGame> open;
    for (auto const& [number, game] : m_games)
        if (game.isPlainChess && !game.isPrivate) open.push_back(game);
    return open;
}

// Numbers are used again, so the names must fit, too.
ListedGame const* Lobby::findGame(BoardLine const& line) const {
    auto const found = m_games.find(line.number);
    if (found == m_games.end()) return nullptr;
    auto const& players = found->second.players;
    bool const fits = line.names[0].startsWith(players[0].name) && line.names[1].startsWith(players[1].name);
    return fits ? &found->second : nullptr;
}

void Lobby::on(Seek const& seek) {
    beforeRow(List::seeks);
    m_seeks[seek.number] = seek;
    if (seek.seeker.name == m_client.name()) on(SeekPosted{}); // all that older servers answer to a seek
}

void Lobby::on(ListedGame const& game) {
    beforeRow(List::games);
    m_games[game.number] = game;
}

void Lobby::on(PlayerRow const& row) {
    beforeRow(List::players);
    m_players.insert(m_players.end(), row.players.begin(), row.players.end());
}

void Lobby::on(ListEnd const& end) {
    if (end.count == 0) clear(end.list);
    state(end.list).isComplete = true;
}

void Lobby::clear(List list) {
    if (list == List::seeks) m_seeks.clear();
    if (list == List::games) m_games.clear();
    if (list == List::players) m_players.clear();
    state(list) = {.isComplete = false, .isChanged = true};
}

void Lobby::beforeRow(List list) {
    if (state(list).isComplete) clear(list);
    state(list).isChanged = true;
}

void Lobby::tellChanges() {
    for (List const list : LISTS)
        if (std::exchange(state(list).isChanged, false)) emit listChanged(list);
}

// ----- getting a game

void Lobby::seek(Terms const& terms) {
    bool const isRated = terms.isRated && !m_client.isGuest();
    QString command = QString("seek %1 %2 ").arg(terms.minutes).arg(terms.increment);
    command += isRated ? "rated" : "unrated";
    if (isSide(terms.colour)) command += terms.colour == STONE_X ? " white" : " black";
    m_client.send(command);
    refresh(List::seeks);
}

void Lobby::unseek() {
    m_client.send("unseek");
    m_isSeeking = false;
    refresh(List::seeks);
    emit changed();
}

void Lobby::play(int seek) { m_client.send(QString("play %1").arg(seek)); }

void Lobby::challenge(QString const& name, Terms const& terms) {
    m_client.send(QString("match %1 %2 %3").arg(name).arg(terms.minutes).arg(terms.increment));
}

void Lobby::on(SeekPosted const&) {
    m_isSeeking = true;
    emit changed();
}

void Lobby::on(Challenge const& challenge) {
    std::erase_if(m_challenges,
                  [&](Challenge const& old) { return old.challenger.name == challenge.challenger.name; });
    if (challenge.isPlainChess) m_challenges.push_back(challenge);
    emit changed();
    if (challenge.isPlainChess) emit challenged(challenge);
}

void Lobby::answer(QString const& word) {
    if (m_challenges.empty()) return;
    bool const isOneOfSeveral = m_challenges.size() > 1;
    m_client.send(isOneOfSeveral ? word + ' ' + m_challenges.front().challenger.name : word);
    m_challenges.erase(m_challenges.begin());
    emit changed();
}

void Lobby::on(GameBegan const& game) {
    if (game.names[0] == m_client.name() || game.names[1] == m_client.name()) forgetRequests();
}

void Lobby::forgetRequests() {
    m_isSeeking = false;
    m_challenges.clear();
    emit changed();
}

} // namespace online
