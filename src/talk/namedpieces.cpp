#include "talk/namedpieces.h"

#include "base/text.h"
#include "core/notation/fen.h"
#include "core/play/xbase.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/piecenames.h"

#include <QRegularExpression>

#include <algorithm>
#include <utility>

namespace chat {

namespace {

BaseGame const& game() { return *XBase::me()->m_pGame; }

enum Group { LETTER = 1, PIECE, MEN, COUNT, WING, WORD };

// "The queen's rook" is the one on her side.
std::vector<CELL*> columnOf(QString const& wing, STONE_TYPE kind) {
    int const fromEdge = kind == type_ROOK ? 0 : kind == type_KNIGHT ? 1 : 2;
    int const column = wing == "queen" ? fromEdge : game().m_cols - 1 - fromEdge;
    std::vector<CELL*> cells;
    for (CELL& cell : XBase::me()->m_pBoard->cells())
        if (cell.m_col == column) cells.push_back(&cell);
    return cells;
}

} // namespace

STONE colourCalled(std::wstring const& word) {
    static QRegularExpression const ending("\\W?s$");
    std::wstring const colour = QString::fromStdWString(word).remove(ending).toStdWString();
    for (STONE const side : {STONE_X, STONE_O})
        if (mylb::cmpi(game().getStoneName(side), colour) == 0) return side;
    return STONE_FREE;
}

STONE personIn(std::wstring const& sentence) {
    static QRegularExpression const told(R"(\b(?:(i\W?a?m)|s?he\W?s|s?he is|they\W?re) (?:playing )?(\w+))");
    QString const text = QString::fromStdWString(sentence).toLower();
    for (auto found = told.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        STONE const side = colourCalled(match.captured(2).toStdWString());
        if (side != STONE_FREE) return match.captured(1).isEmpty() ? otherSide(side) : side;
    }
    auto const& players = XBase::me()->m_pBoard->m_players;
    if ((players[0].kind == player_MAN) == (players[1].kind == player_MAN)) return STONE_FREE;
    return players[0].kind == player_MAN ? STONE_X : STONE_O;
}

// "His" is said of whoever isn't the person.
STONE sideCalled(std::wstring const& word, STONE person) {
    static QRegularExpression const own("^(my|mine|me)$"),
        others("^(yours?|you|his|him|hers?|their|theirs|them|(computer|machine|opponent|enemy|dad|mum|mom|"
               "brother|sister|son|daughter|boy|girl|friend|husband|wife|grandpa|grandma|kid)(\\W?s)?)$");
    if (STONE const side = colourCalled(word); side != STONE_FREE) return side;
    QString const called = QString::fromStdWString(word);
    if (person == STONE_FREE) return STONE_FREE;
    return called.contains(own) ? person : called.contains(others) ? otherSide(person) : STONE_FREE;
}

bool NamedPieces::means(CELL const& cell) const {
    return (side == STONE_FREE || cell.m_stone == side) && (!kind || cell.m_type == *kind) &&
           (cells.empty() || std::ranges::count(cells, &cell) > 0);
}

std::vector<NamedPieces> piecesNamedIn(std::wstring const& sentence) {
    static QRegularExpression const words( // "Kg1", "pieces", "men", and any other word without its last "s"
        R"((?<![a-z])([kqrbnp])(?=[a-h][1-8]\b)|\b(?:(pieces?|ones|(?<=the |this |that )one|stones?|discs?|disks?|)"
        R"(checkers?)|(men|guys)|(?<!on |at |off |from |is |\d, |\d and |or |to |[a-z\d])(\d{1,2})(?!\w)|)"
        R"((king|queen)\W?s (?=(?:rook|castle|knight|horse|bishop)\b)|([a-z]+?)(?:'?s)?)\b)");
    QString const text = QString::fromStdWString(sentence).toLower();
    std::vector<NamedPieces> all(1);
    STONE const person = personIn(sentence);
    int end = 0, count = 0;
    bool isCounted = false; // that was said of a side: "me 12"
    bool isColour = false;  // that has named the last side
    QString wing;           // "the queen's rook"
    // The next pieces, if others or their cells have been named since.
    auto const next = [&](QRegularExpressionMatch const& match, bool isOther) -> NamedPieces& {
        auto const cells = cellsNamedIn(text.mid(end, match.capturedStart() - end).toStdWString());
        bool const isFirst = end == 0;
        end = match.capturedEnd();
        if (!cells.empty()) all.back().cells = cells;
        if (!cells.empty()) count = 0; // "the top two rows"
        if (!isFirst && (isOther || !cells.empty()))
            all.push_back({all.back().side, {}, false, false, 0, {}});
        return all.back();
    };
    for (auto found = words.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        std::wstring const word = match.captured(WORD).toStdWString();
        if (int const number = numberCalled(match.captured(COUNT) + match.captured(WORD)); number > 0) {
            bool const isOfSide = all.back().side != STONE_FREE && !all.back().isNamed; // "me 12 and him 3"
            static QRegularExpression const noun(
                "^ ([a-z]+?)s?\\b"); // "one man less", "one white in the middle"
            QString const after = noun.match(text.mid(match.capturedEnd())).captured(1);
            std::wstring const following = after.toStdWString();
            bool const isBeforeNoun = after == "man" || after == "piece" || pieceCalled(game(), following) ||
                                      colourCalled(following) != STONE_FREE;
            isCounted = number > 1 && isOfSide && all.back().count == 0;
            if (isCounted) all.back().count = number;
            if (number > 1 || isBeforeNoun || after == "of") count = number; // "one of mine"
            static QRegularExpression const step("^(row|square|step|cell|field|column|file|to|up|down|left|"
                                                 "right|forward|back|further|higher|lower)$");
            bool const isOther = number == 1 && !isBeforeNoun && all.back().isNamed &&
                                 text.left(match.capturedStart()).endsWith("and ");
            if (isOther) { // "three kings for white and one for black"
                std::optional<STONE_TYPE> const kind = all.back().kind;
                NamedPieces& pieces = next(match, true);
                pieces.kind = kind;
                pieces.isNamed = pieces.isOne = true;
                pieces.count = 1;
                continue;
            }
            if (number > 1 || !isOfSide || isBeforeNoun || after.contains(step)) continue;
        }
        if (!match.captured(WING).isEmpty()) {
            wing = match.captured(WING);
            continue;
        }
        bool const isMen = !match.captured(MEN).isEmpty(), isPieces = !match.captured(PIECE).isEmpty();
        QString const letter = match.captured(LETTER).toUpper();
        std::optional<STONE_TYPE> const kind =
            letter.isEmpty() ? pieceCalled(game(), isMen ? L"man" : word)
                             : nuvik::stoneTypeFromChar(wchar_t(letter[0].unicode()), game().m_minStoneType);
        bool const isAfterSide = all.back().side != STONE_FREE && !all.back().isNamed; // "the black one"
        if (kind || isPieces || isMen || word == L"man" || (word == L"one" && isAfterSide)) {
            NamedPieces& pieces = next(match, all.back().isNamed);
            pieces.kind = kind;
            pieces.isNamed = true;
            pieces.isOne = !isMen && !match.captured().endsWith('s');
            if (count > 0) pieces.count = std::exchange(count, 0);
            if (kind && !wing.isEmpty()) pieces.cells = columnOf(std::exchange(wing, {}), *kind);
        } else if (STONE const side = sideCalled(match.captured().toStdWString(), person);
                   side != STONE_FREE) {
            static QRegularExpression const ofLast("(?<!and|,) (of|off|for|from) $"), // "the pawns of black"
                theirs("^(his|her|their)$");
            if (all.back().isNamed && text.left(match.capturedStart()).contains(ofLast)) {
                all.back().side = side;
                continue;
            }
            bool const isOfSame =
                isColour && match.captured().contains(theirs); // "a black rook and his king"
            isColour = isOfSame || colourCalled(word) != STONE_FREE;
            NamedPieces& pieces = next(match, true);
            if (!isOfSame) pieces.side = side;
            if (std::exchange(isCounted, false)) count = 0;
            static QRegularExpression const plural("^(whites|blacks|reds|mine|yours|hers|theirs)$");
            static QRegularExpression const alone("^ (off|away|out|gone|except|but)\\b"); // "all of his off"
            static QRegularExpression const noun("^ ([a-z]+?)s?\\b"); // "blacks king" is Black's
            QString const owned = noun.match(text.mid(match.capturedEnd())).captured(1);
            bool const isOwner =
                owned == "man" || owned == "piece" || pieceCalled(game(), owned.toStdWString());
            pieces.isNamed = (match.captured().contains(plural) && !isOwner) ||
                             (match.captured() == "his" && text.mid(match.capturedEnd()).contains(alone));
            if (count > 0) pieces.count = std::exchange(count, 0);
        }
    }
    if (auto const cells = cellsNamedIn(text.mid(end).toStdWString()); !cells.empty())
        all.back().cells = cells;
    std::erase_if(all, [](NamedPieces const& pieces) {
        return !pieces.isNamed && pieces.cells.empty() && pieces.count == 0;
    });
    return all;
}

std::wstring sideWantedIn(std::wstring const& sentence) {
    static QRegularExpression const exchange(R"(\b(swap|switch|change) (sides|colou?rs|over|round)\b)"),
        speaker(R"(\b(i|im|ill|me|we|us)\b)"), third(R"(\b(he|she|him|her)\b)"),
        // What the speaker refuses is for the other, too: "I don't want to be black".
        words(R"((\b(?:you|u|your|yourself|computer|machine|he|she|him|her|dont|don|not)\b)|(\b[a-z]+\b))"),
        beginner(R"(\b(?:(you|u|computer|machine|he|she|him|her)|i|ill|me|we|us)(?: (?!and|so)\w+){0,3} )"
                 R"((?:first|starts?|begins?|(second))\b)"
                 R"((?! (?:an?|another|the|over|again|afresh|from|new|this|it)\b))");
    bool isOfOther = false;
    std::wstring left; // by the other
    QString text = QString::fromStdWString(sentence).toLower();
    if (!text.contains(speaker)) text.replace(third, "me"); // "she wants white": it is she who plays
    bool const isExchange = text.contains(exchange);
    for (auto found = words.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        std::wstring word = match.captured(2).toStdWString();
        if (word == L"dark") word = L"black";
        if (word == L"light") word = L"white";
        bool const isColour = word == L"red" || word == L"blue" || word == L"green" || word == L"yellow";
        if (isColour && !isExchange) left = word; // there may be none
        for (STONE const side : {STONE_X, STONE_O})
            if (mylb::cmpi(game().getStoneName(side), word) == 0) {
                if (!isOfOther) return game().getStoneName(side);
                left = game().getStoneName(otherSide(side));
            }
        if (word.empty() || QString::fromStdWString(word).contains(speaker)) isOfOther = word.empty();
    }
    auto const begins = beginner.match(text);
    if (!left.empty() || !begins.hasMatch()) return left;
    return begins.captured(1).isEmpty() == begins.captured(2).isEmpty() ? L"first" : L"second";
}

} // namespace chat
