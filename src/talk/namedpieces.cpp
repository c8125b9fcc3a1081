#include "talk/namedpieces.h"

#include "base/text.h"
#include "core/notation/fen.h"
#include "core/play/xbase.h"
#include "talk/namedcells.h"
#include "talk/piecenames.h"

#include <QRegularExpression>

#include <algorithm>

namespace chat {

namespace {

BaseGame const& game() { return *XBase::me()->m_pGame; }

// "black", "my", "your"; free: it isn't said of a side.
STONE sideCalled(std::wstring const& word) {
    auto const& players = XBase::me()->m_pBoard->m_players;
    bool const isAgainstComputer = (players[0].kind == player_MAN) != (players[1].kind == player_MAN);
    for (STONE const side : {STONE_X, STONE_O}) {
        wchar_t const* const owner = players[side].kind == player_MAN ? L"my" : L"your";
        if ((isAgainstComputer && word == owner) || mylb::cmpi(game().getStoneName(side), word) == 0)
            return side;
    }
    return STONE_FREE;
}

enum Group { LETTER = 1, PIECE, MEN, WORD };

} // namespace

bool NamedPieces::means(CELL const& cell) const {
    return (side == STONE_FREE || cell.m_stone == side) && (!kind || cell.m_type == *kind) &&
           (cells.empty() || std::ranges::count(cells, &cell) > 0);
}

std::vector<NamedPieces> piecesNamedIn(std::wstring const& sentence) {
    static QRegularExpression const words( // "Kg1", "pieces", "men", and any other word without its last "s"
        R"((?<![a-z])([kqrbn])(?=[a-h][1-8]\b)|\b(?:(pieces?|ones|(?<=the |this |that )one|stones?|discs?|disks?|)"
        R"(checkers?)|(men)|([a-z]+?)s?)\b)");
    QString const text = QString::fromStdWString(sentence).toLower();
    std::vector<NamedPieces> all(1);
    int end = 0;
    // The next pieces, if others or their cells have been named since.
    auto const next = [&](QRegularExpressionMatch const& match, bool isOther) -> NamedPieces& {
        auto const cells = cellsNamedIn(text.mid(end, match.capturedStart() - end).toStdWString());
        bool const isFirst = end == 0;
        end = match.capturedEnd();
        if (!cells.empty()) all.back().cells = cells;
        if (!isFirst && (isOther || !cells.empty())) all.push_back({all.back().side, {}, false, false, {}});
        return all.back();
    };
    for (auto found = words.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        std::wstring const word = match.captured(WORD).toStdWString();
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
        } else if (STONE const side = sideCalled(word); side != STONE_FREE) {
            bool const isOfLast = text.left(match.capturedStart()).endsWith(" of "); // "the pawns of black"
            next(match, !isOfLast).side = side;
        }
    }
    if (auto const cells = cellsNamedIn(text.mid(end).toStdWString()); !cells.empty())
        all.back().cells = cells;
    std::erase_if(all, [](NamedPieces const& pieces) { return !pieces.isNamed && pieces.cells.empty(); });
    return all;
}

std::wstring sideWantedIn(std::wstring const& sentence) {
    static QRegularExpression const exchange(R"(\b(swap|switch|change) (sides|colou?rs|over|round)\b)"),
        words(R"((\b(?:you|your|yourself|computer|machine|he|she|him|her)\b)|(\b[a-z]+\b))");
    bool isOfOther = false;
    std::wstring left; // by the other
    QString const text = QString::fromStdWString(sentence).toLower();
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
        if (word.empty() || word == L"i" || word == L"im" || word == L"me") isOfOther = word.empty();
    }
    return left;
}

} // namespace chat
