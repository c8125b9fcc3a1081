#include "talk/settledwords.h"

#include "core/play/xbase.h"
#include "talk/namedcells.h"
#include "talk/namedsides.h"
#include "talk/setupboard.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>

namespace chat {

namespace {

bool isNoun(Token const& token) { return token.sense == Sense::KIND || token.sense == Sense::PIECE; }
bool isOfPieces(Token const& token) {
    return isNoun(token) || token.sense == Sense::SIDE || token.sense == Sense::COUNT ||
           token.sense == Sense::MORE;
}

// "Give white three pawns in front of his king": the king of the one who was named.
void findOwners(std::vector<Token>& tokens) {
    static QRegularExpression const his("^(his|her|their|its)$");
    STONE named = STONE_FREE;
    Sense before = Sense::STOP;
    static QRegularExpression const player("^(computer|machine|opponent|enemy)$");
    static QRegularExpression const pronoun("^(mine|yours|hers|theirs)$");
    std::optional<STONE_TYPE> kind;
    for (Token& token : tokens) {
        if (token.kind) kind = token.kind;
        if (token.text.contains(pronoun)) token.kind = kind; // "without a rook, take mine off"
        STONE const side = colourCalled(token.text.toStdWString());
        bool const isOwner = side != STONE_FREE || token.sense == Sense::KIND || token.text.contains(player);
        if (isOwner && token.side != STONE_FREE) named = token.side;
        if (named != STONE_FREE && token.text.contains(his)) {
            token.side = named;
            token.sense = before == Sense::OF ? Sense::THE : Sense::SIDE; // "strip White of his pawns"
        }
        before = token.sense;
    }
}

// "Leo gets two queens", "give Leo a queen": whoever is named is the other one.
void findPersons(std::vector<Token>& tokens, STONE person) {
    static QRegularExpression const having("^(gets?|has|needs?|just|only|starts with|keeps?|plays?)$"),
        giving("^(gives?|leave)$"), pronoun("^(he|she|they)$"), own("^(get|have|keep|play)$");
    for (size_t i = 0; i < tokens.size(); ++i) {
        bool const isGiven = i > 0 && tokens[i - 1].text.contains(giving);
        bool const isOwner = i + 1 < tokens.size() && tokens[i + 1].text.contains(having);
        bool const isOwn = tokens[i].text == "i" && i + 1 < tokens.size() && tokens[i + 1].text.contains(own);
        if (person == STONE_FREE || !(isGiven || isOwner || isOwn)) continue;
        size_t const next = i + 1 + isOwn;
        if ((isOwn || tokens[i].text == "me") && next < tokens.size() && tokens[next].sense == Sense::ONLY) {
            tokens[i].sense = Sense::SAID; // "give me only the kings": of both
            continue;
        }
        if (tokens[i].sense == Sense::UNKNOWN || tokens[i].text.contains(pronoun))
            tokens[i].sense = Sense::SIDE, tokens[i].side = otherSide(person);
        else if (isOwn)
            tokens[i].sense = Sense::SIDE, tokens[i].side = person;
    }
}

// "The queen's rook" is the one on her side.
std::vector<CELL*> columnOf(STONE_TYPE wing, STONE_TYPE kind) {
    int const fromEdge = kind == type_ROOK ? 0 : kind == type_KNIGHT ? 1 : 2;
    int const column = wing == type_QUEEN ? fromEdge : XBase::me()->m_pBoard->m_cols - 1 - fromEdge;
    std::vector<CELL*> cells;
    for (CELL& cell : XBase::me()->m_pBoard->cells())
        if (cell.m_col == column) cells.push_back(&cell);
    return cells;
}

void setCells(Token& number, bool isPlace) {
    number.cells = cellsCalledIn(L"on " + number.text.toStdWString());
    if (!number.cells.empty()) number.sense = Sense::CELLS, number.areCalled = true;
    if (number.cells.empty() && isPlace) number.sense = Sense::STRANGE;
}

// A number may be a cell: "on 14", "crown 14". "One" may be a piece: "the one on 14".
void settleNumber(Token& token, Token const& before, Token const& after) {
    static std::set<Sense> const beforeCells{Sense::ON,   Sense::OFF,  Sense::TO,    Sense::REMOVE,
                                             Sense::MOVE, Sense::MAKE, Sense::CROWN, Sense::BE};
    static std::set<Sense> const behindCount{Sense::EACH,    Sense::FEWER,   Sense::AGAINST, Sense::STEP,
                                             Sense::TOO_FAR, Sense::LEFT,    Sense::RIGHT,   Sense::UP,
                                             Sense::DOWN,    Sense::FORWARD, Sense::BACKWARD};
    bool const isBefore = // "14 king", "the 14 one"
        token.count > 1 && (isNoun(after) || after.text == "one") && !after.isPlural;
    bool const isBehind = isNoun(before) && !before.isPlural && !isNoun(after); // "king 14"
    if (token.text[0].isDigit() && (isBefore || isBehind)) return setCells(token, isBehind);
    if (token.text == "one" && before.sense == Sense::START) { // "the usual one"
        token.sense = Sense::SAID;
        return;
    }
    if (token.text == "one" && before.sense == Sense::SIDE && after.sense == Sense::SIDE) {
        token.sense = Sense::PIECE; // "make the red one blue"
        return;
    }
    if (isOfPieces(after) || after.text == "of" || behindCount.contains(after.sense)) return;
    if (token.text == "one" && after.sense != Sense::TO) token.sense = Sense::PIECE;
    bool const isAlone = (isLink(before.sense) || before.sense == Sense::OOPS) && isLink(after.sense);
    bool const isCell =
        before.text != "in" && (isAlone || beforeCells.contains(before.sense) || after.sense == Sense::OFF ||
                                after.sense == Sense::BE || after.isBehind);
    if (token.text[0].isDigit() && isCell) setCells(token, before.sense == Sense::ON);
}

void settlePerson(Token& token, Token const& before, Token const& after) {
    static QRegularExpression const pronoun("^(you|him|her|them)$"),
        receiving("^(for|of|from|off|to|against)$"), own("^(mine|yours|hers|theirs)$");
    bool const areSeveral = token.text.endsWith('s') && !token.text.endsWith("'s") &&
                            (token.text != "his" || after.sense != Sense::COUNT);
    token.isPlural = token.text.contains(own) || (areSeveral && !isNoun(after));
    bool const isOwner = (isOfPieces(after) && after.sense != Sense::SIDE) || after.sense == Sense::ANY ||
                         after.sense == Sense::ONLY || after.sense == Sense::NONE ||
                         before.sense == Sense::GIVE || before.sense == Sense::KEEP ||
                         before.text.contains(receiving);
    if (before.sense == Sense::ON && before.text != "from" && !isOfPieces(after))
        token.sense = Sense::SAID; // "on their squares"
    if (token.text.contains(pronoun) && !isOwner) token.sense = token.text == "you" ? Sense::SAID : Sense::IT;
}

// "Take the rook off a1 and put a queen there"; otherwise it was pointed at, which can't be seen.
void settlePointed(std::vector<Token>& tokens, int at) {
    bool const isPlace = at > 0 && (isNoun(tokens[at - 1]) || tokens[at - 1].sense == Sense::IT);
    auto const begin = tokens.rend() - at;
    auto const named = std::find_if(begin, tokens.rend(), [](Token const& each) { return each.areCalled; });
    if (!isPlace)
        tokens[at].sense = Sense::SAID;
    else if (named != tokens.rend())
        tokens[at] = *named;
    else
        tokens[at].sense = Sense::PURPOSE;
}

void settleWord(std::vector<Token>& tokens, int at) {
    static Token const none{.sense = Sense::STOP};
    auto const tokenAt = [&](int i) -> Token const& {
        return i < 0 || i >= int(tokens.size()) ? none : tokens[i];
    };
    Token const &before = tokenAt(at - 1), &after = tokenAt(at + 1);
    Token& token = tokens[at];
    bool const isBeforePieces = isOfPieces(after) || after.sense == Sense::THE || after.sense == Sense::ANY ||
                                after.sense == Sense::CELLS;
    bool const isPut = std::ranges::count(tokens, Sense::PUT, &Token::sense) > 0;
    bool const isMoved = std::ranges::count(tokens, Sense::MOVE, &Token::sense) > 0;
    auto const turnInto = [&](Sense sense, bool isSo) {
        if (isSo) token.sense = sense;
    };
    switch (token.sense) {
    case Sense::COUNT: return settleNumber(token, before, after);
    case Sense::SIDE: return settlePerson(token, before, after);
    case Sense::KIND:
        if (token.text == "king" && isLink(before.sense) && after.sense == Sense::IT) // "king it"
            return turnInto(Sense::CROWN, true);
        if (token.text.size() == 1 && before.sense == Sense::ON)
            token.sense = Sense::STRANGE, token.text += after.text; // "on QB3"
        if (token.text.endsWith("'s") && after.sense == Sense::KIND)
            token = {.sense = Sense::CELLS, .text = token.text, .cells = columnOf(*token.kind, *after.kind)};
        return;
    case Sense::ALL: // "remove both"
        if (token.text != "both" || !isLink(after.sense)) return;
        return turnInto(placedLast().size() == 2 ? Sense::IT : Sense::UNKNOWN, true);
    case Sense::CROWN: // "promote it to a rook"
        return turnInto(Sense::MAKE, std::ranges::count(tokens, Sense::TO, &Token::sense) > 0);
    case Sense::ANY: // "up a row"
        if (after.sense == Sense::STEP) token.sense = Sense::COUNT, token.count = 1;
        return;
    case Sense::IT: return turnInto(Sense::REASON, after.sense == Sense::UNKNOWN); // "she always loses"
    case Sense::THE: {
        static QRegularExpression const pointing("^(that|this)$");
        Token const& next = tokenAt(at + 2);
        bool const isPointed = token.text.contains(pointing) && after.text == "one";
        if (isPointed && next.sense != Sense::ON && next.sense != Sense::CELLS) { // "make that one white"
            tokens[at + 1].sense = Sense::SAID;
            return turnInto(Sense::IT, true);
        }
        if (before.sense == Sense::MAKE && (after.sense == Sense::SIDE || after.sense == Sense::COUNT) &&
            isLink(tokenAt(at + 2).sense))
            return turnInto(Sense::IT, true); // "make those black"
        if (!isOfPieces(after) && after.sense != Sense::UNKNOWN)
            token.sense = token.text == "the"     ? Sense::SAID
                          : token.text == "other" ? Sense::UNKNOWN
                                                  : Sense::IT;
        return;
    }
    case Sense::REASON:
        if (token.text == "its" && after.sense == Sense::ON) return turnInto(Sense::IT, true);
        if (token.text.endsWith(" put")) { // "I put a rook on a1, it should be on b1" says which one
            auto const end = std::find_if(tokens.begin() + at, tokens.end(),
                                          [](Token const& each) { return isLink(each.sense); });
            turnInto(Sense::SAID,
                     std::any_of(tokens.begin() + at, end, [](Token const& each) { return each.areCalled; }));
        }
        turnInto(Sense::NOT, token.text == "than" && after.text == "that"); // "rather a queen than that rook"
        return turnInto(at == 0 ? Sense::SAID : Sense::STOP,
                        token.text == "so" && (at == 0 || isAction(after.sense)));
    case Sense::TO: // "add pawns to a2 and b2", "... to mine"
        return turnInto(Sense::SAID,
                        after.sense == Sense::UNKNOWN || isAction(after.sense) ||
                            (isPut && (after.sense == Sense::CELLS || after.sense == Sense::SIDE)));
    case Sense::START: return turnInto(Sense::SAID, isNoun(after)); // "ordinary men"
    case Sense::POINTED: return settlePointed(tokens, at);
    case Sense::PUT: // "she put a pawn there"
        if (token.text == "drop" && std::ranges::count(tokens, Sense::ON, &Token::sense) == 0)
            return turnInto(Sense::REMOVE, true); // "drop the black ones"
        return turnInto(Sense::REASON, before.sense == Sense::IT || before.sense == Sense::UNKNOWN);
    case Sense::REST: return turnInto(Sense::SAID, before.sense == Sense::KEEP || after.sense == Sense::KEEP);
    case Sense::TURN: return turnInto(Sense::SAID, before.sense != Sense::SIDE);
    case Sense::BE: // "the pawns belong to me"
        return turnInto(Sense::UNKNOWN, token.text.startsWith("belong") && after.sense == Sense::TO);
    case Sense::HOME:
        if (before.text == "the") return turnInto(Sense::UNKNOWN, true); // "at the back"
        return turnInto(Sense::SAID, after.sense == Sense::ON || after.sense == Sense::CELLS ||
                                         tokenAt(at + 2).sense == Sense::SIDE); // "back to black"
    case Sense::LEFT: return turnInto(Sense::SAID, isBeforePieces);             // "he left me two"
    case Sense::UP:                                                             // "put it up"
    case Sense::DOWN:
        return turnInto(Sense::SAID,
                        after.sense == Sense::ON || after.sense == Sense::CELLS ||
                            (isPut && before.sense != Sense::COUNT && before.sense != Sense::MORE));
    case Sense::RIGHT: { // "black can be taken, right"
        bool const isToThe = before.text == "the" && tokenAt(at - 2).sense == Sense::TO;
        bool const isWay = isMoved || isToThe || before.sense == Sense::TO || before.sense == Sense::COUNT ||
                           before.sense == Sense::STEP;
        return turnInto(Sense::SAID, !isWay);
    }
    case Sense::AROUND: { // "change them round"
        bool const isChange = std::ranges::count(tokens, "change", &Token::text) > 0 ||
                              before.text == "turn"; // "turn the colours round"
        bool const isTurned =
            std::ranges::count(tokens, "turn", &Token::text) > 0 && (isNoun(before) || before.areCalled);
        bool const areOfSide = std::ranges::count(tokens, Sense::SIDE, &Token::sense) > 0;
        if (isTurned && (!before.isPlural || areOfSide) && !isBeforePieces)
            return turnInto(Sense::OTHER, true);
        return turnInto(isChange ? Sense::SWAP : Sense::SAID, !isBeforePieces && after.sense != Sense::IT);
    }
    case Sense::OOPS: // "no pawns", but "no, a pawn" and "no, mine"
        return turnInto(Sense::NO, token.text == "no" && isOfPieces(after) &&
                                       (after.sense != Sense::SIDE ||
                                        colourCalled(after.text.toStdWString()) != STONE_FREE ||
                                        isNoun(tokenAt(at + 2))));
    case Sense::EXCEPT: {
        auto const isEnd = [](Token const& each) { return isLink(each.sense) || each.sense == Sense::BE; };
        auto const end = std::find_if(tokens.begin() + at + 1, tokens.end(), isEnd);
        if (end != tokens.end() && end->sense == Sense::BE) // "the usual position, but the king is on g1"
            return turnInto(Sense::STOP, true);
        return turnInto(Sense::AND, !isBeforePieces && after.sense != Sense::UNKNOWN);
    }
    case Sense::ONLY:
        // "One knight only" may spare the other pieces.
        if (isNoun(before) && tokenAt(at - 2).sense == Sense::COUNT) return turnInto(Sense::UNKNOWN, true);
        if (isNoun(before) && after.sense == Sense::ON) token.sense = Sense::UNKNOWN; // "pawns only on a2"
        if (after.sense == Sense::OOPS || before.sense == Sense::REMOVE)              // "I only meant two"
            return turnInto(Sense::SAID, true);
        return turnInto(Sense::SAID, after.sense == Sense::TO || // "I only want to add one"
                                         (isAction(after.sense) && after.sense != Sense::GIVE &&
                                          after.sense != Sense::KEEP));
    case Sense::OFF: // "put them all out"
        if (before.sense == Sense::REMOVE) return turnInto(Sense::SAID, true);
        return turnInto(Sense::HOME, token.text == "out" && isPut);
    case Sense::KEEP: { // "leave the queen out"
        auto const out = std::find_if(tokens.begin() + at, tokens.end(),
                                      [](Token const& each) { return each.text == "out"; });
        return turnInto(Sense::REMOVE, out != tokens.end() && (out - 1)->sense != Sense::REMOVE);
    }
    default: return;
    }
}

} // namespace

void settle(std::vector<Token>& tokens, STONE person) {
    findOwners(tokens);
    findPersons(tokens, person);
    auto const isSaid = [](Token const& token) { return token.sense == Sense::SAID; };
    std::erase_if(tokens, isSaid);
    for (int i = 0; i < int(tokens.size()); ++i) settleWord(tokens, i);
    std::erase_if(tokens, isSaid);
}

} // namespace chat
