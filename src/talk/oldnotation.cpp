#include "talk/oldnotation.h"

#include "core/notation/movetext.h"
#include "talk/onboard.h"
#include "talk/typedmove.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
constexpr int LAST_ROW = 7;

// "Pawn to king's bishop four" is "P-KB4".
QString abbreviated(QString text) {
    static std::pair<QRegularExpression, char const*> const words[]{
        {QRegularExpression(R"(\bto\b)", ANY_CASE), "-"},
        {QRegularExpression(R"(\b(takes|captures)\b)", ANY_CASE), "x"},
        {QRegularExpression(R"(\bpawn\b)", ANY_CASE), "P"},
        {QRegularExpression(R"(\b(knight|kt)(\W?s)?\b)", ANY_CASE), "N"},
        {QRegularExpression(R"(\bbishop(\W?s)?\b)", ANY_CASE), "B"},
        {QRegularExpression(R"(\brook(\W?s)?\b)", ANY_CASE), "R"},
        {QRegularExpression(R"(\bqueen(\W?s)?\b)", ANY_CASE), "Q"},
        {QRegularExpression(R"(\bking(\W?s)?\b)", ANY_CASE), "K"},
        {QRegularExpression(R"(kt)", ANY_CASE), "N"},
        {QRegularExpression(R"(\s)"), ""}};
    static char const* const numbers[]{"one", "two", "three", "four", "five", "six", "seven", "eight"};
    for (auto const& [word, letter] : words) text.replace(word, letter);
    for (int i = 0; i < int(std::size(numbers)); ++i)
        text.replace(numbers[i], QString::number(i + 1), Qt::CaseInsensitive);
    return text;
}

// "K" is one column, "B" two: the king's bishop's and the queen's.
bool isColumnCalled(QString const& name, int column) {
    static char const* const names[]{"QR", "QN", "QB", "Q", "K", "KB", "KN", "KR"};
    QString const full = names[column];
    return name == full || (name.size() == 1 && full.size() == 2 && full.endsWith(name));
}

int rowOf(int number, STONE side) { return side == STONE_X ? number - 1 : LAST_ROW + 1 - number; }

// "B4" may also be written in today's way.
bool isSquareCalled(QString const& column, int number, CELL const& cell) {
    bool const isOfToday = column == "B" && cell.m_col == 1 && cell.m_row == number - 1;
    return isOfToday ||
           (isColumnCalled(column, cell.m_col) && cell.m_row == rowOf(number, board().sideToMove()));
}

// "KR" is the rook on the king's side, "QBP" the pawn on the column of the queen's bishop.
bool isPieceCalled(QString const& name, CELL const& cell) {
    static constexpr std::pair<char, STONE_TYPE> kinds[]{{'P', type_PAWN},   {'N', type_KNIGHT},
                                                         {'B', type_BISHOP}, {'R', type_ROOK},
                                                         {'Q', type_QUEEN},  {'K', type_CHESS_KING}};
    auto const kind = std::ranges::find(kinds, name.back().toLatin1(), &std::pair<char, STONE_TYPE>::first);
    if (kind == std::end(kinds) || kind->second != cell.m_type) return false;
    QString const place = name.chopped(1);
    if (place.isEmpty()) return true;
    return cell.m_type == type_PAWN ? isColumnCalled(place, cell.m_col)
                                    : (place == "K") == (cell.m_col > LAST_ROW / 2);
}

} // namespace

std::optional<std::vector<wstring>> movesInOldNotation(wstring const& text) {
    // "N-b3" is a move to the column b.
    static QRegularExpression const shape(
        R"(^([KQ]?[RNB]?P|[KQ]?[RNB]|[KQ])(?:-(?!(?-i:b))([KQ]?[RNB]|[KQ])([1-8])|x([KQ]?[RNB]?P|[KQ]?[RNB]|Q))\W*)"
        R"(([QRBN])?\)?\W*(?:ch|mate|e\.?p)?\W*$)",
        ANY_CASE);
    auto const written = shape.match(abbreviated(QString::fromStdWString(text)));
    if (!written.hasMatch() || board().m_pGame->m_gameCode != game_CHESS || !whyNoMove().empty())
        return std::nullopt;
    auto const part = [&](int group) { return written.captured(group).toUpper(); };
    QString const mover = part(1), column = part(2), taken = part(4), promoted = part(5);
    std::vector<wstring> moves;
    for (XMove const& move : movetext::legalMoves(board())) {
        CELL const &from = board().m_cells[move.from], &to = board().m_cells[move.to];
        bool const isTarget = !taken.isEmpty() ? !to.isFree() && isPieceCalled(taken, to)
                                               : to.isFree() && isSquareCalled(column, part(3).toInt(), to);
        wchar_t const became = nuvik::toAsciiChar(STONE_X, move.type);
        bool const isPromoted =
            move.type == type_STONE || became == (promoted.isEmpty() ? 'Q' : promoted[0].toLatin1());
        if (isPieceCalled(mover, from) && isTarget && isPromoted) moves.push_back(nameOf(board(), move));
    }
    return moves;
}

wstring oldSquaresIn(wstring const& sentence) {
    static QRegularExpression const square(R"(\b([KQ](?:B|N|Kt|R)?|B|N|Kt|R)([1-8])\b)");
    auto const found = square.match(QString::fromStdWString(sentence));
    if (!found.hasMatch()) return {};
    QString const column = found.captured(1).replace("Kt", "N");
    std::vector<wstring> squares[2]; // for each side
    for (STONE const side : {STONE_X, STONE_O})
        for (int i = 0; i <= LAST_ROW; ++i)
            if (isColumnCalled(column, i))
                squares[side].push_back(
                    board().cellAt(rowOf(found.captured(2).toInt(), side), i)->toString(notation_AN));
    auto const listed = [&](STONE side) {
        return squares[side].front() + (squares[side].size() > 1 ? L" or " + squares[side].back() : L"");
    };
    return found.captured().toStdWString() + L" is " + listed(STONE_X) + L" for White, and " +
           listed(STONE_O) + L" for Black.";
}

} // namespace chat
