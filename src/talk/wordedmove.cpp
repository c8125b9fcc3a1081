#include "talk/wordedmove.h"

#include "core/notation/movetext.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/facts.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/namedpieces.h"
#include "talk/piecenames.h"
#include "talk/puzzleorders.h"
#include "talk/typedmove.h"
#include "talk/ways.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <set>

using std::wstring;

namespace chat {

namespace {

constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
constexpr size_t MOVES_LISTED = 12;
constexpr int MOST_STEPS = 20;

BaseGame& game() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }
STONE mover() { return XBase::me()->m_engine.m_sideToMove; }

// A keeper goes through his warehouse, in no diagonals.
bool isWalk() { return game().m_isPuzzle && board().m_dimension == 4 && game().pieceToGoOn() >= 0; }

// What a sentence tells of a move.
struct Description {
    bool castles = false, takes = false, goesFar = false, pushes = false;
    std::optional<STONE_TYPE> kind, taken;
    std::vector<CELL*> cells;          // it begins or ends on one of them
    std::optional<CELL const*> begins; // null: nowhere
    Way way, which;                    // "the left one" is the one that stands farthest to the left
    int rank = 1;                      // 2: "the second one from the left"
    int steps = 0, tile = 0;

    bool isEmpty() const {
        return !castles && !takes && !goesFar && !pushes && !kind && cells.empty() && !begins &&
               way.isNone() && which.isNone() && steps == 0 && tile == 0;
    }
};

std::optional<STONE_TYPE> kindNamedIn(QString const& text) {
    for (NamedPieces const& pieces : piecesNamedIn(text.toStdWString()))
        if (pieces.kind) return pieces.kind;
    return std::nullopt;
}

// "The pawn in front of the king", "my king's pawn": the first pawn ahead of that piece.
std::optional<CELL const*> pawnBefore(STONE_TYPE kind) {
    STONE const side = mover();
    for (CELL const& cell : board().cells()) {
        if (cell.m_stone != side || cell.m_type != kind) continue;
        int const step = side == STONE_X ? 1 : -1;
        for (int row = cell.m_row + step; CELL const* const next = board().cellAt(row, cell.m_col);
             row += step)
            if (next->m_stone == side && next->m_type == type_PAWN) return next;
    }
    return nullptr;
}

std::vector<CELL*> pawnsOf(int column) {
    std::vector<CELL*> pawns;
    for (CELL& cell : board().cells())
        if (cell.m_col == column && cell.m_stone == mover() && cell.m_type == type_PAWN)
            pawns.push_back(&cell);
    return pawns;
}

// "Swap my bishop for that knight", "swap the knights off".
bool readTrade(QString& text, Description& description) {
    static QRegularExpression const trade(
        R"(\b(?:swap|trade|exchange|swapping|trading|exchanging|giv(?:e|ing) up)\b(.*?)(?:\b(?:for|against|with)\b(.*))?$)");
    auto const found = trade.match(text);
    std::optional<STONE_TYPE> const given = kindNamedIn(found.captured(1));
    if (!given) return false;
    description.takes = true;
    description.taken = found.captured(2).isEmpty() ? given : kindNamedIn(found.captured(2));
    text = found.captured(1);
    return true;
}

void readCapture(QString& text, Description& description) {
    if (readTrade(text, description)) return;
    static QRegularExpression const verb(
        R"(\b(takes?|taking|captures?|capturing|eats?|kills?|grabs?|beats?|jumps?(?= (?:over )?(?:his|her|him|your|it)\b))\b)"),
        means(R"(\b(?:with|by|using)\b(.*)$)"), own(R"(\bmy\b)"), ofPawn(R"(\b\w+\W?s (?=pawn))");
    auto const found = verb.match(text);
    if (!found.hasMatch()) return;
    QString const before = text.left(found.capturedStart());
    QString victim = text.mid(found.capturedEnd());
    auto const with = means.match(victim);
    victim = victim.left(with.hasMatch() ? with.capturedStart() : victim.size()).remove(ofPawn);
    if (victim.contains(own) || !wayCalled(victim).isNone()) return; // "take my knight to f3"
    description.takes = true;
    description.taken = kindNamedIn(victim);
    text = before + with.captured(1) + ' ' + victim.remove(QRegularExpression(R"(\b[a-z]+\b)"));
}

Description describedIn(wstring const& sentence) {
    static QRegularExpression const castling(
        R"(^\W*(\w+ )?castle\b(?! (to|from))|\bcastle (now|for|on|short|long|king|queen)|\bcastling\b|\bi castled?\b)"),
        onKingsSide(R"(\b(short|king\W?s?)\b|\bkingside)"),
        onQueensSide(R"(\b(long|queen\W?s?)\b|\bqueenside)"),
        before(
            R"(\b(?:pawn|one) (?:\w+ ){0,2}in front of (?:the|my) (\w+)|\b(king|queen|bishop|knight|rook)\W?s pawn)"),
        place(
            R"((?:\b(?:on|at|from) (?:the|my) (?:(?:far|very|extreme) )?(left|right|top|bottom|front|back)\b(?! \w*(?:corner|row|column|file|rank|edge|side \w))(?:-hand)?(?: side)?)|)"
            R"((?:\b(left|right|top|upper|bottom|lower|front|back)(?:-?hand|-?most)?)"
            R"((?= (?:one|piece|man|pawn|knight|horse|bishop|rook|box|crate|tile|disc|stone|checker|king)\b)))"),
        steps(
            R"(\b(\w+) (?:squares?|steps?|spaces?|fields?|cells?|places?|points?|(?:to the |to my )?(?:left|right|up|down|forwards?|ahead|back))\b|)"
            R"(\b(?:left|right|up|down|forwards?|ahead|back)(?: by)? (\w+))"),
        rank(
            R"(\b(second|2nd|third|3rd|fourth|4th|fifth|5th)(?: \w+)? from the (?:left|right|top|bottom)\b)"),
        ofSide(R"(\b(king\W?s|queen\W?s) (?:side )?(?:knight|horse|bishop|rook|castle)\b)"),
        far(R"(\b(as far|all the way)\b)"), push(R"(\b(push|shove)\b)"), tile(R"(\b(\d+)\b)"),
        ofColumn(R"(\b([a-h])\W?pawn\b)");
    Description description;
    QString text = QString::fromStdWString(sentence).toLower();
    if (game().m_gameCode == game_CHESS && text.contains(castling)) {
        description.castles = true;
        description.way.right = text.contains(onQueensSide) ? -1 : text.contains(onKingsSide) ? 1 : 0;
        return description;
    }
    if (game().m_showTags && game().m_isPuzzle) { // the tiles are numbered, not the cells
        description.tile = tile.match(text).captured(1).toInt();
        if (description.tile) return description;
    }
    if (auto const found = rank.match(text); found.hasMatch())
        description.rank = ordinalCalled(found.captured(1));
    if (auto const found = place.match(text); found.hasMatch()) {
        QString const side = found.captured(1) + found.captured(2);
        description.which = wayCalled(side == "top" || side == "upper"      ? "up"
                                      : side == "bottom" || side == "lower" ? "down"
                                      : side == "front"                     ? "ahead"
                                                                            : side);
        text.remove(found.capturedStart(), found.capturedLength());
    }
    if (auto const found = steps.match(text); found.hasMatch())
        description.steps = numberCalled(found.captured(1) + found.captured(2));
    readCapture(text, description);
    if (auto const found = before.match(text); found.hasMatch()) {
        wstring const name = (found.captured(1) + found.captured(2)).toStdWString();
        if (auto const kind = pieceCalled(game(), name)) description.begins = pawnBefore(*kind);
        text.remove(found.capturedStart(), found.capturedLength());
    }
    if (auto const found = ofSide.match(text); found.hasMatch()) {
        bool const isRight = found.captured(1).startsWith("king") != isMirrored(board());
        description.which.right = isRight ? 1 : -1;
        text.remove(found.capturedStart(1), found.capturedLength(1));
    }
    description.goesFar = text.contains(far);
    description.pushes = isWalk() && text.contains(push);
    description.kind = kindNamedIn(text);
    auto const pawn = ofColumn.match(text);
    text.remove(ofColumn);
    description.cells = cellsNamedIn(text.toStdWString());
    if (pawn.hasMatch() && description.cells.empty())
        description.cells = pawnsOf(pawn.captured(1)[0].toLatin1() - 'a');
    if (description.cells.empty()) description.way = wayCalled(text);
    return description;
}

// ----- the moves that fit

class Choice {
public:
    explicit Choice(Description const& description)
        : m_moves(movetext::legalMoves(board())) {
        if (description.castles) {
            keep([&](XMove const& move) {
                bool const isKing = move.from >= 0 && typeOf(move) == type_CHESS_KING;
                int const columns =
                    isKing ? board().m_cells[move.to].m_col - board().m_cells[move.from].m_col : 0;
                return std::abs(columns) == 2 && columns * description.way.right >= 0;
            });
            return;
        }
        if (description.tile)
            keep([&](XMove const& move) { return board().m_cells[move.from].m_tag == description.tile; });
        if (description.kind)
            keep([&](XMove const& move) { return move.from < 0 || typeOf(move) == *description.kind; });
        if (description.begins)
            keep([&](XMove const& move) {
                return *description.begins && move.from == (*description.begins)->m_index;
            });
        if (description.takes) keepCaptures(description.taken);
        if (description.pushes) keep([](XMove const& move) { return !board().m_cells[move.to].isFree(); });
        if (!description.cells.empty()) keepCells(description.cells);
        if (!description.way.isNone()) keepWay(description.way);
        if (description.steps)
            keep([&](XMove const& move) { return wayOf(move).length() == description.steps; });
        if (!description.which.isNone())
            keepFirst(
                [&](XMove const& move) {
                    Way const place = placeOf(board().m_cells[move.from >= 0 ? move.from : move.to]);
                    return place.right * description.which.right + place.up * description.which.up;
                },
                description.rank);
        // "The pawn in front of the king" goes two squares at its start, as most do.
        bool const isPawn = description.begins && description.steps == 0;
        if (description.goesFar || isPawn) keepFirst([](XMove const& move) { return wayOf(move).length(); });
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

wstring refusal(Description const& description) {
    if (description.castles) return fact(L"castling");
    if (description.pushes) return L"From here no box can be pushed like that. " + fact(L"moves");
    bool const isWay = isWalk() && !description.way.isNone();
    if (wstring const reason = isWay ? whatBars(description.way.direction()) : L""; !reason.empty())
        return reason + L" " + fact(L"moves");
    wstring const kind = description.kind ? L" " + wstring(nameOf(game(), *description.kind)) : L"";
    return L"There is no such move now. " + fact(L"obstacle") + L" " + fact(L"moves", nullptr, kind);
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

wstring playInWords(wstring const& sentence) {
    if (wstring const answer = playSeveral(sentence); !answer.empty()) return answer;
    if (describedIn(sentence).isEmpty()) return {};
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    if (game().takesClick()) return L"The puzzle begins now. Look at the board, then tell your move.";
    std::vector<wstring> const steps = stepsIn(sentence);
    wstring answer;
    for (wstring const& step : steps) {
        if (game().m_isEnded) break; // solved before the last step
        Description description = describedIn(step);
        bool const isStep =
            isWalk() && !description.way.isNone() && !description.pushes && !description.goesFar;
        if (isStep) description.steps = 1;
        std::vector<wstring> const moves = Choice(description).names();
        if (moves.size() != 1) {
            append(answer, L" ", moves.empty() ? refusal(description) : whichOf(moves));
            return answer;
        }
        append(answer, L" ", playTyped(flagOrderIn(sentence) + moves.front()));
    }
    return answer;
}

std::optional<std::vector<XMove>> movesToldIn(wstring const& sentence) {
    Description const description = describedIn(sentence);
    bool const isCellEnough =
        !description.kind && !description.takes; // "is e4 good", and not "my rook to e4"
    if (auto const move = moveWrittenIn(sentence, isCellEnough)) return std::vector{*move};
    Description details = description;
    details.kind.reset(); // "do I lose if I lose my queen"
    return details.isEmpty() ? std::nullopt : std::optional(Choice(description).moves());
}

wstring whetherPossible(wstring const& sentence) {
    Description const description = describedIn(sentence);
    if (description.isEmpty() || !whyNoMove().empty() || awaitsDice(game())) return {};
    std::vector<wstring> const moves = Choice(description).names();
    return moves.empty() ? L"No, not now." : L"Possible now: " + listOf(moves, MOVES_LISTED) + L".";
}

} // namespace chat
