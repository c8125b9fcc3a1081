// The commands of the shogi engine Bonanza. It plays only from the usual start.
#include "core/game/basegame.h"
#include "core/notation/shogipieces.h"
#include "engines/driver.h"

#include <cctype>

namespace engines {

namespace {

constexpr int ENDLESS = 24 * 60 * 60; // seconds

// "7776FU"
bool isMove(std::string_view word) {
    constexpr size_t DIGITS = 4, LETTERS = 2;
    return word.size() == DIGITS + LETTERS && word.find_first_not_of("0123456789") == DIGITS &&
           std::isupper(static_cast<unsigned char>(word[DIGITS]));
}

// "move3334FU", or "White 2> 3334FU '(12) …". Empty: the line holds no answer.
std::string_view findAnswer(std::string_view line) {
    std::string_view word = takeWord(line);
    while ((word == "White" || word == "Black") && takeWord(line).ends_with('>')) word = takeWord(line);
    if (word.starts_with("move")) word.remove_prefix(4);
    bool const standsAlone = line.empty() || line.starts_with("'(");
    return standsAlone && (word == "resign" || isMove(word)) ? word : "";
}

class BonanzaEngine : public Driver {
public:
    // It has no greeting, so it is asked for a quick first move.
    void greet(Request const&) override {
        send("ponder off");
        Request quick;
        quick.milliseconds = 1000;
        ask(quick);
    }

    Step readGreeting(std::string_view line) override {
        if (!findAnswer(line).empty()) return DONE;
        addToAbout(line);
        return WAITING;
    }

    Step ask(Request const& request) override {
        if (request.isSetUp) return fail(L"engine_no_setup");
        send("new");
        for (SpeltMove const& move : request.moves) send("move " + move.text);
        send("limit time 0 " + std::to_string(request.wholeSeconds(ENDLESS)) + ' ' +
             std::to_string(request.depth));
        send("move");
        return WAITING;
    }

    Step readAnswer(std::string_view line) override {
        std::string_view const move = findAnswer(line);
        return move.empty() ? WAITING : answer(move);
    }
};

} // namespace

std::unique_ptr<Driver> makeBonanzaDriver() { return std::make_unique<BonanzaEngine>(); }

std::string spellForBonanza(BaseGame const& game, XMoveH const& move) {
    if (!xshogi::isPiece(move.typeTo)) return {};
    auto const digits = [&](int index) -> std::string {
        if (index < 0) return "00";
        std::wstring const name = game.m_pBoard->cell(index)->toString(notation_SHOGI); // "7g"
        return {char(name[0]), char(name[1] - L'a' + '1')};
    };
    return digits(move.from) + digits(move.to) + xshogi::getShogiCode(move.typeTo);
}

} // namespace engines
