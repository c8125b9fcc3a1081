#include "talk/wordedmove.h"

#include "core/notation/movetext.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/facts.h"
#include "talk/movewords.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"
#include "talk/puzzlefacts.h"
#include "talk/puzzleorders.h"
#include "talk/typedmove.h"

#include <QRegularExpression>

#include <algorithm>
#include <map>
#include <set>

using std::wstring;

namespace chat {

namespace {

constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
constexpr size_t MOVES_LISTED = 12;
constexpr int MOST_STEPS = 20;

// ----- the moves that fit

class Choice {
public:
    explicit Choice(MoveWords const& told)
        : m_moves(movetext::legalMoves(board())) {
        if (told.castles) {
            keep([&](XMove const& move) {
                bool const isKing = move.from >= 0 && typeOf(move) == type_CHESS_KING;
                int const columns =
                    isKing ? board().m_cells[move.to].m_col - board().m_cells[move.from].m_col : 0;
                return std::abs(columns) == 2 && columns * told.way.right >= 0;
            });
            return;
        }
        if (told.tile) keep([&](XMove const& move) { return board().m_cells[move.from].m_tag == told.tile; });
        if (told.kind) keep([&](XMove const& move) { return move.from < 0 || typeOf(move) == *told.kind; });
        if (told.begins)
            keep([&](XMove const& move) { return *told.begins && move.from == (*told.begins)->m_index; });
        if (told.takes) keepCaptures(told.taken);
        if (told.pushes) keep([](XMove const& move) { return !board().m_cells[move.to].isFree(); });
        if (!told.cells.empty()) keepCells(told.cells);
        if (!told.way.isNone()) keepWay(told.way);
        if (told.steps) keep([&](XMove const& move) { return wayOf(move).length() == told.steps; });
        if (!told.which.isNone())
            keepFirst(
                [&](XMove const& move) {
                    Way const place = placeOf(board().m_cells[move.from >= 0 ? move.from : move.to]);
                    return place.right * told.which.right + place.up * told.which.up;
                },
                told.rank);
        // "The pawn in front of the king" goes two squares at its start, as most do.
        bool const isPawn = told.begins && told.steps == 0;
        if (told.goesFar || isPawn) keepFirst([](XMove const& move) { return wayOf(move).length(); });
    }

    std::vector<wstring> names() const {
        std::vector<wstring> names;
        for (XMove const& move : m_moves)
            if (wstring const name = nameOf(board(), move); std::ranges::count(names, name) == 0)
                names.push_back(name);
        return names;
    }

    std::vector<XMove> const& moves() const { return m_moves; }

private:
    static STONE_TYPE typeOf(XMove const& move) { return board().m_cells[move.from].m_type; }

    template<class Fits>
    void keep(Fits const& fits) {
        std::erase_if(m_moves, [&](XMove const& move) { return !fits(move); });
    }

    // Or the second, the third: several moves may be worth the same.
    template<class Worth>
    void keepFirst(Worth const& worthOf, int rank = 1) {
        std::set<int, std::greater<>> worths;
        for (XMove const& move : m_moves) worths.insert(worthOf(move));
        for (; rank > 1 && !worths.empty(); --rank) worths.erase(worths.begin());
        keep([&](XMove const& move) { return !worths.empty() && worthOf(move) == *worths.begin(); });
    }

    void keepCaptures(std::optional<STONE_TYPE> taken) {
        std::vector<Capture> const captures = capturesNow();
        keep([&](XMove const& move) {
            return std::ranges::any_of(captures, [&](Capture const& capture) {
                return capture.move.from == move.from && capture.move.to == move.to &&
                       (!taken || board().m_cells[capture.cell].m_type == *taken);
            });
        });
    }

    void keepCells(std::vector<CELL*> const& cells) {
        // What is dropped falls: its column counts.
        bool const falls = game().m_gameGroup == group_FOUR_IN_ROW;
        auto const isNamed = [&](int index) {
            CELL const* const cell = board().cell(index);
            return cell && std::ranges::any_of(cells, [&](CELL const* named) {
                       return falls ? named->m_col == cell->m_col : named == cell;
                   });
        };
        bool const isTarget =
            std::ranges::any_of(m_moves, [&](XMove const& move) { return isNamed(move.to); });
        keep([&](XMove const& move) { return isNamed(isTarget ? move.to : move.from); });
    }

    // Straight, if that is possible: "to the left" of a bishop is diagonal.
    void keepWay(Way way) {
        bool const isStraight =
            std::ranges::any_of(m_moves, [&](XMove const& move) { return wayOf(move).direction() == way; });
        keep([&](XMove const& move) {
            Way const direction = wayOf(move).direction();
            if (isStraight) return direction == way;
            return (way.right == 0 || direction.right == way.right) &&
                   (way.up == 0 || direction.up == way.up);
        });
    }

    std::vector<XMove> m_moves;
};

// What stands beside the keeper there.
wstring whatBars(Way const& way) {
    CELL const& keeper = board().m_cells[game().pieceToGoOn()];
    for (CELL const& cell : board().cells()) {
        Way const from = placeOf(keeper), to = placeOf(cell);
        if (Way{to.right - from.right, to.up - from.up} != way) continue;
        if (cell.isFree()) return {};
        return cell.m_stone == STONE_O ? L"The box there can't be pushed: something stands behind it."
                                       : L"There is a wall.";
    }
    return {};
}

wstring refusal(MoveWords const& told) {
    if (told.castles) return fact(L"castling");
    if (told.pushes) return L"From here no box can be pushed like that. " + fact(L"moves");
    bool const isWay = isWalk() && !told.way.isNone();
    if (wstring const reason = isWay ? whatBars(told.way.direction()) : L""; !reason.empty())
        return reason + L" " + fact(L"moves");
    wstring const kind = told.kind ? L" " + wstring(nameOf(game(), *told.kind)) : L"";
    return L"There is no such move now. " + fact(L"obstacle") + L" " + fact(L"moves", nullptr, kind);
}

// "uurD", as solutions of a walk are written.
wstring withLettersRead(wstring const& sentence) {
    static QRegularExpression const letters(R"(\b[udlr]{3,}\b)", ANY_CASE);
    static std::map<QChar, QString> const ways{{'u', "up"}, {'d', "down"}, {'l', "left"}, {'r', "right"}};
    auto const found = letters.match(QString::fromStdWString(sentence));
    if (!isWalk() || !found.hasMatch()) return sentence;
    QStringList steps;
    for (QChar const letter : found.captured().toLower()) steps.push_back(ways.at(letter));
    return steps.join(", ").toStdWString();
}

// "Up, up, left" in a puzzle without diagonals; everywhere else a line tells one move.
std::vector<wstring> stepsIn(wstring const& sentence) {
    if (!game().m_isPuzzle || board().m_dimension != 4) return {sentence};
    static QRegularExpression const between(
        R"([,.;]\s*|\bthen\b|\band\b|(?<=\bup|\bdown|\bleft|\bright)\s+(?=(up|down|left|right)\b))",
        ANY_CASE),
        way(R"(\b(up|down|left|right)\b)", ANY_CASE);
    std::vector<wstring> steps;
    for (QString const& part : QString::fromStdWString(sentence).split(between, Qt::SkipEmptyParts)) {
        int const times =
            isWalk() && part.contains(way) ? std::max(1, numberNamedIn(part.toStdWString())) : 1;
        steps.insert(steps.end(), std::min(times, MOST_STEPS), part.toStdWString());
    }
    return steps;
}

} // namespace

wstring playInWords(wstring const& typed) {
    wstring const sentence = withLettersRead(typed);
    if (wstring const answer = playSeveral(sentence); !answer.empty()) return answer;
    if (moveWordsIn(sentence).isEmpty()) return {};
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    if (game().takesClick()) return L"The puzzle begins now. Look at the board, then tell your move.";
    std::vector<wstring> const steps = stepsIn(sentence);
    wstring answer;
    for (wstring const& step : steps) {
        if (game().m_isEnded) break; // solved before the last step
        MoveWords told = moveWordsIn(step);
        bool const isStep = isWalk() && !told.way.isNone() && !told.pushes && !told.goesFar;
        if (isStep) told.steps = 1;
        std::vector<wstring> const moves = Choice(told).names();
        if (moves.size() != 1) {
            append(answer, L" ", moves.empty() ? refusal(told) : whichOf(moves));
            return answer;
        }
        append(answer, L" ", playTyped(flagOrderIn(sentence) + moves.front()));
    }
    return answer;
}

wstring playWalk(wstring const& letters) {
    static QRegularExpression const walk("^(?!dull$)[udlr]{3,}$", ANY_CASE);
    return isWalk() && QString::fromStdWString(letters).contains(walk) ? playInWords(letters) : L"";
}

std::optional<std::vector<XMove>> movesToldIn(wstring const& sentence) {
    MoveWords const told = moveWordsIn(sentence);
    bool const isCellEnough = !told.kind && !told.takes; // "is e4 good", and not "my rook to e4"
    if (auto const moves = movesWrittenIn(sentence, isCellEnough)) return moves;
    MoveWords details = told;
    details.kind.reset();                   // "do I lose if I lose my queen"
    details.takes &= !game().m_flipsStones; // "shall I take the edge"
    return details.isEmpty() ? std::nullopt : std::optional(Choice(told).moves());
}

wstring whetherPossible(wstring const& sentence) {
    MoveWords const told = moveWordsIn(sentence);
    if (told.isEmpty() || !whyNoMove().empty() || awaitsDice(game())) return {};
    Choice const choice(told);
    if (choice.moves().empty()) return told.pushes ? refusal(told) : L"No, not now.";
    wstring answer = L"Possible now: " + listOf(choice.names(), MOVES_LISTED) + L".";
    if (choice.moves().size() == 1) append(answer, L" ", whetherSolvableAfter(choice.moves().front()));
    return answer;
}

} // namespace chat
