// UCI, and the protocols that are UCI with other words: USI, UCCI and our own.
#include "core/game/engineprotocol.h"
#include "engines/driver.h"

#include <algorithm>
#include <utility>

namespace engines {

namespace {

struct Dialect {
    std::string greeting;
    char const* afterGame = "";
    char const *beforeReady = "", *whenReady = ""; // one of them announces a new game
    std::string position = "position fen ", hashOption;
    std::string time; // for this move, # being the milliseconds
    bool knowsDepth = true, knowsStart = false;
};

// "a9a8" and 1 make "a10a9".
std::string shiftRanks(std::string_view moves, int by) {
    std::string shifted;
    for (size_t i = 0, end = 0; i < moves.size(); i = end) {
        end = std::min(moves.find_first_not_of("0123456789", i), moves.size());
        if (i == end)
            shifted += moves[end++];
        else
            shifted += std::to_string(toNumber(moves.substr(i, end - i)) + by);
    }
    return shifted;
}

class MyUCIEngine : public Driver {
public:
    explicit MyUCIEngine(Dialect dialect)
        : m_dialect(std::move(dialect)) {}

    void greet(Request const& request) override {
        m_game = request.game;
        m_gameStart = request.gameStart;
        m_hashSize = request.hashSize;
        send(m_dialect.greeting);
    }

    bool beginGame(Request const& request) override {
        if (std::exchange(m_gameStart, request.gameStart) == request.gameStart) return false;
        m_unsent += m_dialect.afterGame;
        getReady();
        return true;
    }

    Step readGreeting(std::string_view line) override {
        std::string_view rest = line;
        std::string_view const word = takeWord(rest);
        if (word == "readyok") {
            m_unsent += m_dialect.whenReady;
            return DONE;
        }
        if (word == m_dialect.greeting + "ok") {
            prepare();
            return GREETED;
        }
        // An engine of many games has to be told which one, unless the greeting does that.
        if (word == "option" && rest.starts_with("name UCI_Variant ") && m_dialect.greeting == "uci")
            m_needsVariant = m_game != "chess";
        addToAbout(word == "id" ? rest : line);
        return WAITING;
    }

    Step ask(Request const& request) override {
        m_mayForget = !request.presentFen.empty();
        send(positionOf(request));
        std::string go = "go";
        if (m_dialect.knowsDepth) go += " depth " + std::to_string(request.depth);
        // Half of it is on the clock, as some engines think that they have no time when that is empty.
        constexpr int SHORTEST = 1000;
        int const time = m_dialect.knowsDepth ? request.milliseconds
                                              : std::max(request.millisecondsOfLevel(), SHORTEST) / 2;
        if (time > 0)
            for (char const c : m_dialect.time) go += c == '#' ? std::to_string(time) : std::string(1, c);
        send(go);
        return WAITING;
    }

    Step readAnswer(std::string_view line) override {
        std::string_view const word = takeWord(line);
        if (word == "info") readInfo(line);
        if (word != "bestmove" && word != "nobestmove") return WAITING;
        std::string move(takeWord(line));
        if (size_t const sign = move.find_first_of("*@"); sign != move.npos)
            m_dropSign = std::exchange(move[sign], '*');
        // To some engines a repetition is the end of the game.
        if (move.empty() || move == "(none)" || move == "0000")
            return m_mayForget ? FORGET : fail(L"engine_no_move");
        if (countsFromOne()) move = shiftRanks(move, -1);
        return move == "win" ? fail(L"engine_claims", move) : answer(move);
    }

private:
    // The ranks of xiangqi, which the engines made for it count from 0. They have other letters, too.
    bool countsFromOne() const { return m_needsVariant && m_game == "xiangqi"; }

    // Until it has dropped a piece itself, nobody knows how it writes that. So it hears of the present
    // position in place of any drop.
    std::string positionOf(Request const& request) const {
        auto const isDrop = [](SpeltMove const& move) { return move.text.find('*') != move.text.npos; };
        bool const hidesDrops = !m_dropSign && !request.presentFen.empty();
        if (hidesDrops && std::ranges::any_of(request.moves, isDrop))
            return m_dialect.position + request.presentFen;
        std::string moves = request.moves.empty() ? "" : " moves";
        for (SpeltMove const& move : request.moves) moves += ' ' + move.text;
        if (m_dropSign) std::ranges::replace(moves, '*', m_dropSign);
        if (countsFromOne()) moves = shiftRanks(moves, 1);
        if (!request.isSetUp && m_dialect.knowsStart) return "position startpos" + moves;
        return m_dialect.position + (countsFromOne() ? withHorses(request.firstFen) : request.firstFen) +
               moves;
    }

    void prepare() {
        if (m_hashSize > 0) send(m_dialect.hashOption + std::to_string(m_hashSize));
        if (m_needsVariant) send("setoption name UCI_Variant value " + m_game);
        // Else it would castle by taking its own rook.
        if (m_about.find("name UCI_Chess960 type check default true") != m_about.npos)
            send("setoption name UCI_Chess960 value false");
        getReady();
    }

    void getReady() {
        m_unsent += m_dialect.beforeReady;
        send("isready");
    }

    void readInfo(std::string_view info) {
        for (std::string_view key; !(key = takeWord(info)).empty() && key != "string";) {
            if (key == "depth") m_answer.depth = toNumber(takeWord(info));
            if (key == "nodes") m_answer.nodes = toNumber(takeWord(info));
            if (key == "score") readScore(info);
            if (key != "pv") continue;
            m_answer.forecast = info;
            return;
        }
    }

    // "cp 35", "mate -3", "35"
    void readScore(std::string_view& info) {
        std::string_view const kind = takeWord(info);
        std::string_view const number = kind == "cp" || kind == "mate" ? takeWord(info) : kind;
        if (kind == "mate")
            m_answer.score =
                (number.starts_with('-') ? -nuvik::ENGINE_MATE : nuvik::ENGINE_MATE) - toNumber(number);
        else
            m_answer.score = toNumber(number) / 100.0;
    }

    Dialect const m_dialect;
    std::string m_game;
    std::time_t m_gameStart = 0;
    int m_hashSize = 0;
    bool m_needsVariant = false, m_mayForget = false;
    char m_dropSign = 0; // "P*5e" or "P@5e"
};

} // namespace

// Ours is for games of many sizes, which only a position tells.
static std::unique_ptr<Driver> makeUci(bool knowsStart) {
    return std::make_unique<MyUCIEngine>(Dialect{.greeting = "uci",
                                                 .beforeReady = "ucinewgame\n",
                                                 .hashOption = "setoption name Hash value ",
                                                 .time = " movetime #",
                                                 .knowsStart = knowsStart});
}

std::unique_ptr<Driver> makeUciDriver() { return makeUci(true); }
std::unique_ptr<Driver> makeOwnDriver() { return makeUci(false); }

std::unique_ptr<Driver> makeUsiDriver() {
    return std::make_unique<MyUCIEngine>(Dialect{.greeting = "usi",
                                                 .afterGame = "gameover draw\n", // however it went
                                                 .whenReady = "usinewgame\n",
                                                 .position = "position sfen ",
                                                 .hashOption = "setoption name USI_Hash value ",
                                                 .time = " btime # wtime # byoyomi #",
                                                 .knowsDepth = false});
}

std::unique_ptr<Driver> makeUcciDriver() {
    return std::make_unique<MyUCIEngine>(
        Dialect{.greeting = "ucci", .hashOption = "setoption hashsize ", .time = " time # movestogo 1"});
}

} // namespace engines
