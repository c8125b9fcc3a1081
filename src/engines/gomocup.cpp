// The Gomocup protocol, for gomoku and renju. It has no way to stop a search.
#include "core/game/basegame.h"
#include "engines/driver.h"

#include <algorithm>
#include <utility>

namespace engines {

namespace {

constexpr int UNLIMITED = 2'147'483'647;

class MyGomokucapEngine : public Driver {
public:
    MyGomokucapEngine() { m_lineEnd = "\r\n"; }

    void greet(Request const& request) override {
        m_size = request.size;
        if (request.task == Task::greet) send("ABOUT"); // some say nothing to it
        send("START " + std::to_string(m_size));
    }

    Step readGreeting(std::string_view line) override {
        std::string_view rest = line;
        std::string_view const word = takeWord(rest);
        if (word == "ERROR") m_refusal = "START " + std::to_string(m_size) + ": " + std::string(line);
        if (word == "OK" || word == "ERROR") return DONE;
        if (word != "UNKNOWN") addToAbout(line);
        return WAITING;
    }

    Step ask(Request const& request) override {
        if (request.size != m_size) return RESTART;
        if (!m_refusal.empty()) return fail(L"engine_refuses", m_refusal);
        m_request = request;
        m_isRestarting = std::exchange(m_hasPlayed, true);
        m_isRestarting ? send("RESTART") : sendBoard();
        return WAITING;
    }

    Step readAnswer(std::string_view line) override {
        std::string_view rest = line;
        std::string_view const word = takeWord(rest);
        if (m_isRestarting) {
            if (word == "UNKNOWN" || word == "ERROR") return RESTART;
            m_isRestarting = word != "OK";
            if (!m_isRestarting) sendBoard();
            return WAITING;
        }
        if (word == "ERROR" || word == "UNKNOWN") return fail(L"engine_refuses", line);
        std::string cell(line);
        std::erase(cell, ' ');
        bool const isCell =
            std::ranges::count(cell, ',') == 1 && cell.find_first_not_of("-0123456789,") == cell.npos;
        return isCell ? answer(cell) : WAITING;
    }

private:
    void sendBoard() {
        send("INFO timeout_turn " + std::to_string(m_request.millisecondsOfLevel()));
        send("INFO timeout_match 0");
        send("INFO time_left " + std::to_string(UNLIMITED));
        send("INFO rule " + std::to_string(m_request.fiveRule));
        if (m_request.firstStones.empty() && m_request.moves.empty()) return send("BEGIN");
        send("BOARD");
        for (auto const* const stones : {&m_request.firstStones, &m_request.moves})
            for (SpeltMove const& stone : *stones)
                if (!stone.text.empty()) send(stone.text + (stone.side == m_request.side ? ",1" : ",2"));
        send("DONE");
    }

    int m_size = 0;
    std::string m_refusal; // of that size
    Request m_request;
    bool m_hasPlayed = false, m_isRestarting = false;
};

} // namespace

std::unique_ptr<Driver> makeGomokucapDriver() { return std::make_unique<MyGomokucapEngine>(); }

std::string spellForGomokucap(BaseGame const& game, XMoveH const& move) {
    CELL const* const cell = game.m_pBoard->cell(move.to);
    return cell ? std::to_string(cell->m_col) + ',' + std::to_string(cell->m_row) : "";
}

} // namespace engines
