#include "talk/sizewords.h"

#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr int HEXAGONAL = 6; // directions

BoardSize sizeNow() { return {game().m_rows, game().m_cols}; }
wstring nameOf(BoardSize size) { return std::to_wstring(size.rows) + L"x" + std::to_wstring(size.cols); }

int areaOf(BoardSize size) { return size.rows * size.cols; }

// "9 by 9", "thirteen lines"
BoardSize sizeNumberedIn(QString const& words) {
    static QRegularExpression const named(
        R"(([a-z]+|\d+) ?(?:x|by|times|\*|×|wide,?(?: and)?|high,?(?: and)?) ?([a-z]+|\d+))"),
        notWord(R"(\W+)");
    for (auto found = named.globalMatch(words); found.hasNext();) {
        auto const match = found.next();
        BoardSize const size{numberCalled(match.captured(1)), numberCalled(match.captured(2))};
        if (size.rows && size.cols) return size;
    }
    std::vector<BoardSize> squares;
    for (BoardSize const size : game().sizes()) {
        bool const isNamed = std::ranges::any_of(
            words.split(notWord), [&](QString const& word) { return numberCalled(word) == size.rows; });
        if (isNamed && size.rows == size.cols) squares.push_back(size);
    }
    return squares.size() == 1 ? squares[0] : BoardSize{};
}

// The next size on the way; none: it is the last one.
BoardSize nextSize(bool isSmaller) {
    BoardSize next;
    for (BoardSize const size : game().sizes()) {
        bool const isOnWay = isSmaller ? areaOf(size) < areaOf(sizeNow()) : areaOf(size) > areaOf(sizeNow());
        if (isOnWay && (!next.rows || isSmaller == (areaOf(size) > areaOf(next)))) next = size;
    }
    return next;
}

BoardSize sizeNamedIn(QString words) {
    constexpr int USUAL = 8; // rows; few mean a smaller one by "the small board"
    // "19x19 is too much", "not that big", "This board is huge."
    static QRegularExpression const tooBig(
        R"(.*\b(too|not that|not so|i?s( a bit| so| very| really| quite| pretty| way)?) )"
        R"((big|large|much|many|long|huge|massive|giant|enormous)\b)"),
        tooSmall(R"(.*\btoo (small|tiny|short|few|little)\b)"),
        slightly(R"(\b(a (?:tiny |little )?bit|a little|slightly)\b)"),
        smaller(R"(\b(smaller|shorter|(fewer|less) (squares|cells|fields|lines))\b)"),
        bigger(R"(\b(bigger|larger|more (squares|cells|fields|lines))\b)"),
        smallest(R"(\b(smallest|tiniest|tiny)\b)"),
        small(R"(\b(small|little|short|beginners?|learners?|learning|children|kids?)\b)"),
        largest(R"(\b(biggest|largest)\b)"), medium(R"(\b(medium|middle|middling)\b)"),
        big(R"(\b(biggest|largest|big|large|huge|massive|giant|enormous|full)\b)"),
        wished(R"((?<!don't )\b(want|wish|prefer|i'?d like|give me|make it)\b[^.]*\d)");
    BoardSize const told = sizeNumberedIn(words);
    words.replace(tooBig, "smaller").replace(tooSmall, "bigger").remove(slightly);
    bool const isSmaller = words.contains(smaller);
    BoardSize numbered = sizeNumberedIn(words);
    // "9x9, this is too big"
    if (!numbered.rows && isSmaller && areaOf(told) < areaOf(sizeNow())) numbered = told;
    bool const isWished = words.contains(wished); // "Too big, I want 9x9", but "19x19 takes long, smaller"
    if (numbered.rows && (isWished || !isSmaller || areaOf(numbered) < areaOf(sizeNow()))) return numbered;
    std::vector<BoardSize> sizes(game().sizes().begin(), game().sizes().end());
    std::ranges::sort(sizes, {}, areaOf);
    if (sizes.empty() || (isSmaller && words.contains(bigger))) return {};
    if (!isSmaller && words.contains(largest)) return sizes.back(); // "a larger one, perhaps the largest"
    auto const usual = std::ranges::find_if(sizes, [](BoardSize size) { return size.rows >= USUAL; });
    BoardSize const usualSmall = usual == sizes.end() ? sizes.front() : *usual;
    bool const isForBeginner = isSmaller && words.contains(small) && areaOf(usualSmall) < areaOf(sizeNow());
    if (isForBeginner) return usualSmall;
    if (isSmaller || words.contains(bigger)) return nextSize(isSmaller);
    if (words.contains(smallest)) return sizes.front();
    // "The big board scares me, can we play on a small one?"
    if (words.lastIndexOf(big) > words.lastIndexOf(small)) return sizes.back();
    if (words.contains(medium)) return sizes[sizes.size() / 2];
    return words.contains(small) ? usualSmall : BoardSize{};
}

// They stand in the game's own menu, the smallest board first.
std::optional<wstring> chooseHexagons(QString const& words) {
    static QRegularExpression const large(R"(\b(big\w*|larg\w*)\b)");
    std::vector<MenuItem*> boards;
    if (MyMenuP const* const menu = game().getGameMenu())
        for (auto const& item : menu->m_items)
            if (item->m_code == msg_HEX_X) boards.push_back(item.get());
    if (boards.empty()) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    MenuItem* const chosen = words.contains(large) ? boards.back() : boards.front();
    game().onCommand(chosen->m_code, chosen);
    return L"";
}

} // namespace

std::optional<wstring> chooseBoardSize(QString words) {
    static QRegularExpression const hexagonal(R"((?<!no )(?<!no more )\b(hex\w*|honeycombs?)\b)"),
        square(R"(\b(squares?|normal|usual)\b)");
    if (words.contains(hexagonal)) return chooseHexagons(words);
    BoardSize wanted = sizeNamedIn(words);
    bool const isBackToSquares = game().m_dimension == HEXAGONAL && words.contains(square);
    if (!wanted.rows && isBackToSquares && !game().sizes().empty()) wanted = game().sizes().front();
    if (!wanted.rows) return {};
    if (std::ranges::count(game().sizes(), wanted) == 0) return L"There is no such board.";
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    base().m_engine.interrupt();
    if (wanted != sizeNow() && game().setSizes(wanted.rows, wanted.cols)) base().m_engine.startNewGame();
    return L"";
}

wstring boardSizeNow() {
    std::vector<wstring> others;
    bool isSmallest = true, isLargest = true;
    for (BoardSize const size : game().sizes()) {
        if (size != sizeNow()) others.push_back(nameOf(size));
        isSmallest &= areaOf(size) >= areaOf(sizeNow());
        isLargest &= areaOf(size) <= areaOf(sizeNow());
    }
    wstring const now = game().m_dimension == HEXAGONAL ? L"The board is one of hexagons. "
                                                        : L"The board is " + nameOf(sizeNow()) +
                                                              (others.empty() ? L". "
                                                               : isSmallest   ? L", the smallest. "
                                                               : isLargest    ? L", the largest. "
                                                                              : L". ");
    if (others.empty()) return now + game().m_displayName + L" has no other size.";
    return now + L"Game, Properties also has " + listOf(others, others.size()) + L".";
}

} // namespace chat
