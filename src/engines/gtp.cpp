// The Go Text Protocol. Every command gets one reply, "= …" or "? …", in the order of the commands.
#include "base/numbers.h"
#include "base/text.h"
#include "engines/driver.h"

#include <deque>
#include <set>

namespace engines {

namespace {

std::string colour(STONE side) { return side == STONE_X ? "black" : "white"; }

class MyGoEngine : public Driver {
public:
    void greet(Request const&) override {
        command("name");
        command("version");
        for (char const* const name : {CLEANUP, ESTIMATE, "level", "time_settings"}) command(KNOWN + name);
    }

    Step readGreeting(std::string_view line) override {
        std::optional<Reply> const reply = readReply(line);
        if (!reply) return WAITING;
        if (!reply->command.starts_with(KNOWN)) {
            if (!reply->isError) addToAbout(reply->command + ' ' + std::string(reply->text));
        } else if (reply->text.starts_with("true")) {
            m_known.insert(reply->command.substr(KNOWN.size()));
        }
        return m_open.empty() ? DONE : WAITING;
    }

    Step ask(Request const& request) override {
        command("boardsize " + std::to_string(request.size));
        command("clear_board");
        command("komi " + mylb::unicodeStringToStdString(mylb::doubleToStr(request.komi, 1)));
        for (auto const* const stones : {&request.firstStones, &request.moves})
            for (SpeltMove const& stone : *stones) command("play " + colour(stone.side) + ' ' + stone.text);

        bool const knowsLevel = m_known.contains("level");
        int const seconds = knowsLevel ? request.wholeSeconds(0) : request.secondsOfLevel();
        if (knowsLevel) command("level " + std::to_string(request.depth));
        // So many seconds for one stone; for no stone means without a limit.
        if (m_known.contains("time_settings"))
            command("time_settings 0 " + (seconds ? std::to_string(seconds) + " 1" : "1 0"));
        if (request.task == Task::estimate)
            command(m_known.contains(ESTIMATE) ? ESTIMATE : FINAL);
        else
            command((m_known.contains(CLEANUP) ? CLEANUP : "genmove") + (' ' + colour(request.side)));
        return WAITING;
    }

    Step readAnswer(std::string_view line) override {
        std::optional<Reply> reply = readReply(line);
        if (!reply) return WAITING;
        // An engine that knows one komi alone can play with another, but not count.
        bool const isCount = !m_open.empty() && m_open.back().ends_with("score");
        bool const isWish = reply->command.starts_with("level") || reply->command.starts_with("time") ||
                            (reply->command.starts_with("komi") && !isCount);
        if (reply->isError && reply->command == FINAL) return fail(L"engine_no_score_yet");
        if (reply->isError && !isWish)
            return fail(L"engine_refuses", reply->command + ": " + std::string(reply->text));
        return m_open.empty() ? answer(takeWord(reply->text)) : WAITING;
    }

private:
    static inline std::string const KNOWN = "known_command ";
    static constexpr char const *ESTIMATE = "estimate_score", *FINAL = "final_score";
    // It takes dead stones off the board, where they count for us, before it passes.
    static constexpr char const* CLEANUP = "kgs-genmove_cleanup";

    struct Reply {
        std::string command;
        bool isError;
        std::string_view text;
    };

    void command(std::string const& line) {
        send(line);
        m_open.push_back(line);
    }

    std::optional<Reply> readReply(std::string_view line) {
        std::string_view const sign = takeWord(line);
        if ((sign != "=" && sign != "?") || m_open.empty()) return std::nullopt;
        Reply reply{std::move(m_open.front()), sign == "?", line};
        m_open.pop_front();
        return reply;
    }

    std::deque<std::string> m_open; // commands without a reply
    std::set<std::string> m_known;  // of those that not every engine has
};

} // namespace

std::unique_ptr<Driver> makeGoDriver() { return std::make_unique<MyGoEngine>(); }

} // namespace engines
