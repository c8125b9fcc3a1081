#include "talk/pieceworth.h"

#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/namednumbers.h"
#include "talk/piecenames.h"
#include "talk/spelling.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;

int worthOfSide(BaseBoard const& board, STONE side) {
    int sum = 0;
    for (CELL const& cell : board.cells())
        if (cell.m_stone == side) sum += worthOf(cell.m_type);
    return sum;
}

// "A rook and two pawns" are 7.
int worthNamedIn(BaseGame const& game, QString const& text) {
    int sum = 0, count = 1;
    for (QString const& word : text.toLower().split(QRegularExpression(R"(\W+)"), Qt::SkipEmptyParts)) {
        auto const kind = pieceCalled(game, singularOf(word.toStdWString()));
        if (kind) sum += count * worthOf(*kind);
        count = std::max(1, numberCalled(word));
    }
    return sum;
}

} // namespace

int worthOf(STONE_TYPE kind) {
    switch (kind) {
    case type_PAWN: return 1;
    case type_KNIGHT:
    case type_BISHOP: return 3;
    case type_ROOK: return 5;
    case type_QUEEN: return 9;
    default: return 0;
    }
}

wstring materialLead(BaseGame const& game) {
    if (game.m_gameCode != game_CHESS) return {};
    int const lead = worthOfSide(*game.m_pBoard, STONE_X) - worthOfSide(*game.m_pBoard, STONE_O);
    if (lead == 0 && XBase::me()->m_engine.m_moveNumber == 0) return {};
    if (lead == 0) return L"The pieces of both sides are worth the same.";
    return L"In pieces, " + sideName(lead > 0 ? STONE_X : STONE_O) + L" is ahead by " +
           (std::abs(lead) == 1 ? L"a pawn."
                                : L"the worth of " + std::to_wstring(std::abs(lead)) + L" pawns.");
}

wstring worthOfNamed(BaseGame const& game, wstring const& question) {
    if (game.m_gameCode != game_CHESS) return {};
    for (wstring const& word : mylb::splitByWords(mylb::lowerCase(question), L" ?!.,;:'"))
        if (auto const kind = pieceCalled(game, singularOf(word)); kind && worthOf(*kind) > 0)
            return worthOf(*kind) == 1
                       ? wstring(L"A pawn counts least, and among beginners one seldom decides the game.")
                       : L"By a rule of thumb, a " + wstring(nameOf(game, *kind)) + L" is worth " +
                             std::to_wstring(worthOf(*kind)) + L" pawns.";
    return {};
}

wstring fairnessOf(BaseGame const& game, wstring const& trade) {
    if (game.m_gameCode != game_CHESS) return {};
    static QRegularExpression const between(
        R"(\b(for|against|to get|and get|(?<!it )worth(?! more)|than|or|vs|as good as)\b)", ANY_CASE),
        taker(R"(\b(take|capture) (it )?with\b)", ANY_CASE), // "should I take with the pawn or the knight"
        ofSameKind(R"(\b(swap|trade|exchange|swapping|trading|exchanging)\b)", ANY_CASE); // "swap queens"
    QString const text = QString::fromStdWString(trade);
    if (text.contains(taker)) return {};
    auto const found = between.match(text);
    int const given = worthNamedIn(game, text.left(found.capturedStart()));
    int const gained = found.hasMatch()            ? worthNamedIn(game, text.mid(found.capturedEnd()))
                       : text.contains(ofSameKind) ? given
                                                   : 0;
    if (given == 0 || gained == 0) return {};
    static QRegularExpression const comparing("^(worth|than|or|vs|as good as)$",
                                              ANY_CASE); // "is a rook better than a bishop"
    if (found.captured(1).contains(comparing))
        return L"By the usual count that is " + std::to_wstring(given) + L" against " +
               std::to_wstring(gained) + L".";
    return L"By the usual count that is " + std::to_wstring(given) + L" for " + std::to_wstring(gained) +
           (given == gained  ? L": a fair trade."
            : given > gained ? L": you would lose by it."
                             : L": you would gain by it.");
}

} // namespace chat
