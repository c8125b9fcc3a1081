// A driver turns a request into lines, and lines into an answer. It knows neither process nor board.
#pragma once

#include "engines/request.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class BaseGame;

namespace engines {

class Driver {
public:
    enum Step {
        WAITING,
        GREETED, // it has answered, and may take its time until the greeting is over
        DONE,    // the greeting is over, or m_answer is complete
        RESTART, // only a new process can take the request
        FORGET   // and only with the present position in place of the whole game
    };

    virtual ~Driver() = default;

    // Once, for the first request. Until it is done, readGreeting gets the lines.
    virtual void greet(Request const&) = 0;
    virtual Step readGreeting(std::string_view line) = 0;
    // Whenever the process is to take another request. True: the engine gets ready for a new game, and
    // readGreeting gets the lines until that is done.
    virtual bool beginGame(Request const&) { return false; }
    // One request at a time. Until it is done, readAnswer gets the lines.
    virtual Step ask(Request const&) = 0;
    virtual Step readAnswer(std::string_view line) = 0;

    std::string m_unsent; // lines for the engine
    std::string m_about;  // what it has said about itself
    Answer m_answer;

protected:
    void send(std::string const& line) { m_unsent += line + m_lineEnd; }
    void addToAbout(std::string_view line);
    Step answer(std::string_view text); // "resign" resigns
    Step fail(wchar_t const* textKey, std::string_view enginesWords = {});

    char const* m_lineEnd = "\n";
};

struct Protocol {
    std::wstring_view name;
    std::unique_ptr<Driver> (*makeDriver)();
    std::string (*spell)(BaseGame const&, XMoveH const&);
    char const* hurry; // "move now"; empty: it can't be told
    char const* quit;
    bool playsForcedMoves = true;  // false: it knows no opening rules, so the only legal move is made for it
    bool greetsWhenLoaded = false; // only then does it answer anything
};

Protocol const& protocolOf(ExternalEngine const&);

// ----- for the drivers

std::unique_ptr<Driver> makeOwnDriver(), makeUciDriver(), makeUsiDriver(), makeUcciDriver(), makeGoDriver(),
    makeWinBoardDriver(), makeGomokucapDriver(), makeBonanzaDriver();
std::string spellForGomokucap(BaseGame const&, XMoveH const&);
std::string spellForBonanza(BaseGame const&, XMoveH const&);

// Takes the first word off the text, and the blanks round it.
std::string_view takeWord(std::string_view& text);
// Engines made for xiangqi call its horses and elephants N and B in a FEN, those of many games H and E.
std::string withHorses(std::string fen);
int toNumber(std::string_view word);                 // 0: it is none
bool isSameWord(std::string_view, std::string_view); // but for case
std::wstring quoted(std::string_view enginesWords);  // short enough for a message

} // namespace engines
