// The WinBoard protocol, version 2, and 1 for engines that know no other.
#include "engines/driver.h"

#include <algorithm>
#include <cctype>
#include <map>

namespace engines {

namespace {

constexpr int ENDLESS = 24 * 60 * 60; // seconds: without a time an engine would take one of its own

// For xiangqi the protocol has no fields between the side and the counters.
std::string positionOf(Request const& request) {
    if (request.game != "xiangqi") return request.firstFen;
    std::string const fen = withHorses(request.firstFen);
    return fen.substr(0, fen.find(' ') + 2) + " 0 1";
}

class MyWinBoardEngine : public Driver {
public:
    void greet(Request const& request) override {
        m_game = request.game == "chess" ? "normal" : request.game;
        send("xboard");
        send("protover 2");
    }

    Step readGreeting(std::string_view line) override {
        std::string_view features = line;
        if (takeWord(features) == "feature") {
            while (!features.empty()) readFeature(features);
            if (!m_playsGame) return fail(L"engine_other_games");
            return m_features["done"] ? DONE : GREETED;
        }
        addToAbout(line);
        bool const isComplaint = line.starts_with("Error (") || line.starts_with("Illegal move");
        return isComplaint && line.find("protover") != line.npos ? DONE : WAITING; // of version 1
    }

    Step ask(Request const& request) override {
        bool const hasPlayed = !m_request.game.empty(); // and now the game begins anew
        if (hasPlayed && !m_features["reuse"]) return RESTART;
        if (request.isSetUp && !m_features["setboard"]) return fail(L"engine_no_setup");
        send("new");
        if (request.game != "chess") send("variant " + request.game);
        for (char const* const line : {"force", "easy", "post"}) send(line);
        if (request.isSetUp) send("setboard " + positionOf(request));
        for (SpeltMove const& move : request.moves)
            send((m_features["usermove"] ? "usermove " : "") + move.text);
        send(depthOf(request));
        send("st " + std::to_string(request.wholeSeconds(ENDLESS)));

        m_request = request;
        m_knowsDepth = true;
        m_isReplaying = m_features["ping"];
        m_isReplaying ? send("ping " + std::to_string(++m_pings)) : go();
        return WAITING;
    }

    Step readAnswer(std::string_view line) override {
        std::string_view rest = line;
        std::string_view const word = takeWord(rest);
        if (isRefusal(line)) return fail(L"engine_refuses", line);
        if (line.ends_with(depthOf(m_request))) m_knowsDepth = false;
        if (m_isReplaying && word == "pong" && toNumber(rest) == m_pings) {
            m_isReplaying = false;
            go();
        }
        // It has seen a draw, such as a repetition, that doesn't end the game here, and would never move
        // again. The simplest engines play on.
        if (word == "1/2-1/2") {
            if (!m_features["setboard"]) return WAITING;
            return m_request.presentFen.empty() ? fail(L"engine_claims", line) : FORGET;
        }
        if (m_isReplaying) return WAITING; // the line belongs to the last move

        if (word == "move") return answer(takeWord(rest));
        if (word == "resign") return answer(word);
        if (word == "1-0" || word == "0-1")
            return rest.find("resign") != rest.npos ? answer("resign") : fail(L"engine_claims", line);
        if (!word.empty() && std::isdigit(static_cast<unsigned char>(word[0]))) readThinking(word, rest);
        return WAITING;
    }

private:
    static std::string depthOf(Request const& request) { return "sd " + std::to_string(request.depth); }

    void go() {
        if (!m_knowsDepth) send("st " + std::to_string(m_request.secondsOfLevel()));
        send("go");
    }

    // Of a move or a position. Some engines call any command that they don't know an illegal move.
    bool isRefusal(std::string_view line) const {
        if (line.find("llegal position") != line.npos) return true;
        std::string_view const refused = line.substr(line.find_last_of(' ') + 1);
        return line.starts_with("Illegal move") &&
               (refused == "move" || std::ranges::count(m_request.moves, refused, &SpeltMove::text));
    }

    // name=1 or name="some words"
    void readFeature(std::string_view& features) {
        std::string_view const name = features.substr(0, features.find('='));
        features.remove_prefix(std::min(name.size() + 1, features.size()));
        size_t const length = features.starts_with('"') ? features.find('"', 1) : 0;
        std::string_view const words = length ? features.substr(1, length - 1) : "";
        features.remove_prefix(std::min(length, features.size()));
        std::string_view const number = takeWord(features);

        if (name == "myname") addToAbout("name " + std::string(words));
        if (name == "variants")
            m_playsGame = (',' + std::string(words) + ',').find(',' + m_game + ',') != std::string::npos;
        if (auto const known = m_features.find(name); known != m_features.end())
            known->second = number == "1";
        if (name == "option") return; // there is no editor for them
        send((name == "san" && number == "1" ? "rejected " : "accepted ") + std::string(name));
    }

    // Depth, score, time, nodes, line.
    void readThinking(std::string_view depth, std::string_view rest) {
        std::string_view const score = takeWord(rest);
        takeWord(rest);
        std::string_view const nodes = takeWord(rest);
        if (rest.empty()) return;
        m_answer.depth = toNumber(depth);
        m_answer.score = toNumber(score) / 100.0;
        m_answer.nodes = toNumber(nodes);
        m_answer.forecast = rest;
    }

    std::map<std::string_view, bool> m_features{
        {"done", false}, {"setboard", false}, {"usermove", false}, {"ping", false}, {"reuse", true}};
    std::string m_game; // as the protocol calls it
    bool m_playsGame = true;
    Request m_request;
    bool m_isReplaying = false, m_knowsDepth = true;
    int m_pings = 0;
};

} // namespace

std::unique_ptr<Driver> makeWinBoardDriver() { return std::make_unique<MyWinBoardEngine>(); }

} // namespace engines
