// The words of an order to the pieces, by what they say. One table holds them all.
#pragma once
#include "core/board/cell.h"

#include <QString>

#include <optional>
#include <vector>

namespace chat {

enum class Sense {
    UNKNOWN,
    SAID,    // nothing that matters: "please"
    REASON,  // what follows explains: "so that she wins"
    PURPOSE, // "where she can jump it"
    CANNOT,
    POINTED, // "put it there"
    STOP,
    AND,
    // --- the pieces
    SIDE,
    KIND,
    PIECE, // "ones", "men"
    COUNT,
    THE,
    ALL,
    ANY,  // "a", "another"
    MORE, // "another two"
    IT,
    CELLS,
    STRANGE, // a colour that nobody has
    // --- what is done
    PUT,
    GIVE,
    FILL,
    MOVE,
    REMOVE,
    KEEP,
    SWAP,
    MAKE,
    CROWN,
    OFF, // "take the rook off"
    NO,
    NONE, // "and him none"
    FEWER,
    REST, // "and remove the others"
    BE,   // "should be on e8"
    HOME,
    START,
    BEFORE, // "how it was"
    TURN,   // "black to move"
    // --- how
    ON,
    TO,
    OF,
    WITH,
    AGAINST,
    EXCEPT,
    ONLY,
    ALONE, // "and nothing else"
    EACH,  // "two each"
    HALF,
    FRONT,
    NOT,
    OOPS,
    OTHER, // "the other colour"
    SAME,  // "the same for black"
    // --- where
    BESIDE,
    AHEAD,
    BEHIND,
    AROUND,
    LEFT_OF,
    RIGHT_OF,
    ACROSS, // "on the other side of the king"
    THERE,  // "where the king stands"
    LEFT,
    RIGHT,
    UP,
    DOWN,
    FORWARD,
    BACKWARD,
    STEP,
    TOO_FAR
};

inline bool isAction(Sense sense) { return Sense::PUT <= sense && sense <= Sense::CROWN; }
inline bool isNearness(Sense sense) { return Sense::BESIDE <= sense && sense <= Sense::THERE; }
inline bool isWay(Sense sense) { return Sense::LEFT <= sense && sense <= Sense::BACKWARD; }
inline bool isLink(Sense sense) { return sense == Sense::AND || sense == Sense::STOP; }

struct Token {
    Sense sense = Sense::UNKNOWN;
    QString text{};
    int size = 1; // in words
    STONE side = STONE_FREE;
    std::optional<STONE_TYPE> kind{};
    int count = 0;
    std::vector<CELL*> cells{};
    bool isPlural = false;
    bool areCalled = false; // the cells, by their names
    bool isBehind = false;  // the verb, behind its subject: "the rooks can go"
};

std::vector<Token> tokensOf(std::wstring const& text);

} // namespace chat
