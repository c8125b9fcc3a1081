#include "talk/namedpieces.h"

#include "talk/namedsides.h"

#include <QRegularExpression>

#include <algorithm>

namespace chat {

namespace {

bool isOfPieces(Sense word) { return Sense::SIDE <= word && word <= Sense::CELLS; }

// False: the word begins other pieces.
bool extend(NamedPieces& pieces, Token const& token) {
    bool const isDone = pieces.isNamed || pieces.isLast;
    bool const isCountedAgain =
        pieces.count > 0 && (token.sense == Sense::COUNT || token.sense == Sense::ANY);
    static QRegularExpression const each(R"(\b(every|each|all|whole|along|both|across|everywhere)\b)");
    if (token.sense == Sense::CELLS) {
        if (pieces.areCalled && !token.areCalled) return true; // "a1, in the corner"
        if (!pieces.cells.empty() && !pieces.areCalled) {      // "on the a file, the back row"
            std::erase_if(pieces.cells,
                          [&](CELL* cell) { return std::ranges::count(token.cells, cell) == 0; });
            if (pieces.cells.empty()) pieces.cells = token.cells;
        } else {
            pieces.cells.insert(pieces.cells.end(), token.cells.begin(), token.cells.end());
        }
        pieces.areCalled = token.areCalled;
        pieces.areAll |= token.text.contains(each);
        return true;
    }
    if (isDone || isCountedAgain) return false;
    static QRegularExpression const them("\\b(them|em)\\b"), any("^(one|any) of them$"),
        several("^(them|they|em|these|those|both|(each|both) of them)$");
    switch (token.sense) {
    case Sense::SIDE:
        if (pieces.side != STONE_FREE && pieces.side != token.side && !pieces.isKnown) return false;
        pieces.side = token.side;
        pieces.isNamed = token.isPlural;
        pieces.kind = token.kind;
        pieces.isKnown |= colourCalled(token.text.toStdWString()) == STONE_FREE; // "my"
        break;
    case Sense::KIND:
    case Sense::PIECE:
        pieces.kind = token.kind;
        if (pieces.side == STONE_FREE) pieces.side = token.side;
        pieces.isKnown |= token.text.startsWith("one") && !pieces.cells.empty(); // "the middle one"
        pieces.isNamed = true;
        pieces.isOne |= !token.isPlural && !pieces.areAll; // "one of my men"
        if (token.text == "one" && !pieces.isKnown) pieces.count = 1;
        break;
    case Sense::COUNT: pieces.count = token.count; break;
    case Sense::THE:
        pieces.isKnown = true;
        pieces.isOther |= token.text == "other";
        break;
    case Sense::ANY: pieces.isNew = pieces.isOne = true; break;
    case Sense::MORE: pieces.isNew = true; break;
    case Sense::ALL:
        pieces.areAll = true;
        pieces.isNamed = token.text.contains(them); // "make them all kings"
        break;
    case Sense::IT:
        pieces.isLast = true;
        pieces.isOne = !token.text.contains(several);
        if (token.text.contains(any)) pieces.count = 1;
        break;
    default: break;
    }
    return true;
}

// Those of no side are of the last that was named, and "white" alone only tells it: "white: a king, a rook".
void inheritSides(std::vector<Part>& parts) {
    std::erase_if(parts,
                  [](Part const& part) { return part.sense == Sense::PIECE && part.pieces.isNothing(); });
    Part* last = nullptr;
    for (Part& part : parts) {
        if (isAction(part.sense)) last = nullptr;
        if (part.sense != Sense::PIECE || part.pieces.isLast) continue;
        bool const isHeir = last && part.pieces.side == STONE_FREE;
        if (isHeir && last->pieces.isSide()) last->sense = Sense::SAID;
        if (part.pieces.isOwned) continue;
        bool const isOfSame = isHeir || (last && last->pieces.side == part.pieces.side); // "and his king"
        part.pieces.isOwned = isOfSame && (last->pieces.isSide() || last->pieces.isOwned);
        if (isHeir) part.pieces.side = last->pieces.side;
        last = &part;
    }
    std::erase_if(parts, [](Part const& part) { return part.sense == Sense::SAID; });
}

// "Keep the pawns, the rooks and the queen can go"
std::vector<Part>::iterator beginOfSubject(std::vector<Part>& parts) {
    auto const isOther = [](Part const& part) {
        return part.sense != Sense::PIECE && part.sense != Sense::AND;
    };
    auto const before = std::find_if(parts.rbegin(), parts.rend(), isOther);
    bool const isOfOther =
        before != parts.rend() && isAction(before->sense); // "keep the pawns and the rooks can go"
    return isOfOther ? parts.end() - 1 : before.base();
}

} // namespace

bool NamedPieces::isSide() const {
    return side != STONE_FREE && !isNamed && !kind && count == 0 && cells.empty() && !areAll && !isOne;
}

bool isCount(NamedPieces const& pieces) {
    return pieces.count > 0 && !pieces.isNamed && !pieces.kind && pieces.cells.empty();
}

bool NamedPieces::isNothing() const {
    return side == STONE_FREE && !isNamed && count == 0 && cells.empty() && !areAll && !isLast;
}

bool NamedPieces::means(CELL const& cell) const {
    return (side == STONE_FREE || cell.m_stone == side) && (!kind || cell.m_type == *kind) &&
           (cells.empty() || std::ranges::count(cells, &cell) > 0);
}

std::vector<Part> partsOf(std::vector<Token> const& tokens) {
    std::vector<Part> parts;
    bool isOpen = false; // the last pieces may go on
    bool areCellsFirst = false;
    auto const wordAt = [&](size_t at) { return at < tokens.size() ? tokens[at].sense : Sense::STOP; };
    for (size_t i = 0; i < tokens.size(); ++i) {
        Token const& token = tokens[i];
        if (token.sense == Sense::ON && (token.text != "from" || wordAt(i + 1) != Sense::SIDE)) continue;
        size_t const next = i + 1 + (wordAt(i + 1) == Sense::ON);
        bool const areCellsOnly = isOpen && parts.back().pieces.areCalled && // "d4 and e5 black"
                                  !parts.back().pieces.isNamed && !parts.back().pieces.isLast &&
                                  parts.back().pieces.side == STONE_FREE;
        bool const areMoreCells =
            wordAt(next) == Sense::CELLS &&
            (areCellsOnly || wordAt(next + 1) == Sense::CELLS || !isOfPieces(wordAt(next + 1)));
        bool const isWish = // "e4 should be white, d4 black"
            isOpen && parts.size() > 1 && parts[parts.size() - 2].sense == Sense::BE &&
            parts.back().pieces.isSide();
        if (isOpen && isLink(token.sense) && areMoreCells && !isWish) continue;
        bool const isFrom = wordAt(next) == Sense::CELLS || wordAt(next) == Sense::SIDE;
        if (isOpen && token.sense == Sense::OFF && isFrom) { // "the rook off a1", "two pawns off him"
            parts.insert(parts.end() - 1, {token.sense, {}, token.text});
            continue;
        }
        bool const isBefore = token.isBehind || token.sense == Sense::EACH; // "two men each in the corners"
        if (isOpen && isBefore) {
            parts.insert(beginOfSubject(parts), {token.sense, {}, token.text});
            continue;
        }
        if (isOpen && token.text == "of" && isCount(parts.back().pieces)) continue; // "two of my rooks"
        bool const isOwned =
            isOpen && (token.sense == Sense::OF || token.text == "from") && wordAt(i + 1) == Sense::SIDE;
        if (isOwned) { // "the pawns of black", "two of mine"
            NamedPieces& pieces = parts.back().pieces;
            if (pieces.side == STONE_FREE) pieces.side = tokens[i + 1].side;
            pieces.isOwned = true;
            pieces.isNamed = true;
            ++i;
            bool const hasSame =
                !pieces.cells.empty() && isLink(wordAt(i + 1)) && wordAt(i + 2) == Sense::CELLS;
            if (hasSame) { // "pawns on a2 for white and a7 for black"
                NamedPieces const same{.kind = pieces.kind, .isNamed = true};
                parts.push_back({Sense::PIECE, same, {}});
                ++i;
            }
            continue;
        }
        // "My glasses" are no pieces.
        bool const isOther = isOpen && token.sense == Sense::UNKNOWN && !parts.back().pieces.isNamed &&
                             parts.back().pieces.cells.empty() && !parts.back().pieces.isLast;
        if (isOther) parts.pop_back();
        if (!isOfPieces(token.sense)) {
            parts.push_back({token.sense, {}, token.text});
            isOpen = false;
            continue;
        }
        bool const isNext = isOpen && token.areCalled && parts.back().pieces.isNamed && areCellsFirst;
        if (!isOpen || isNext) areCellsFirst = token.areCalled; // "h1 rook, h8 rook"
        if (!isOpen || isNext || !extend(parts.back().pieces, token)) {
            parts.emplace_back();
            extend(parts.back().pieces, token);
        }
        isOpen = true;
    }
    inheritSides(parts);
    return parts;
}

std::vector<NamedPieces> piecesNamedIn(std::wstring const& sentence) {
    std::vector<NamedPieces> all;
    for (Part const& part : partsOf(tokensOf(sentence)))
        if (part.pieces.isNamed || !part.pieces.cells.empty() || part.pieces.count > 0)
            all.push_back(part.pieces);
    return all;
}

} // namespace chat
