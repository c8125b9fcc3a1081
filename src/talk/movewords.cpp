#include "talk/movewords.h"

#include "core/play/xbase.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/namedpieces.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"

#include <QRegularExpression>

namespace chat {

namespace {

STONE mover() { return XBase::me()->m_engine.m_sideToMove; }

std::optional<STONE_TYPE> kindNamedIn(QString const& text) {
    for (NamedPieces const& pieces : piecesNamedIn(text.toStdWString()))
        if (pieces.kind) return pieces.kind;
    return std::nullopt;
}

// The first pawn ahead of such a piece; null: there is none.
CELL const* pawnBefore(STONE_TYPE kind) {
    STONE const side = mover();
    int const step = side == STONE_X ? 1 : -1;
    for (CELL const& cell : board().cells()) {
        if (cell.m_stone != side || cell.m_type != kind) continue;
        for (CELL const* next = &cell; next; next = board().cellAt(next->m_row + step, next->m_col))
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

// Each step reads one thing and cuts its words off, so that the next ones don't take them for their own.
class Reader {
public:
    explicit Reader(QString const& text)
        : m_text(text) {}

    MoveWords read() {
        if (readCastling() || readTile()) return m_told;
        readWhich();
        readSteps();
        if (!readTrade()) readCapture();
        readPawnBefore();
        readWing();
        static QRegularExpression const far(R"(\b(as far|all the way)\b)"), push(R"(\b(push|shove)\b)");
        m_told.goesFar = m_text.contains(far);
        m_told.pushes = isWalk() && m_text.contains(push);
        m_told.kind = kindNamedIn(m_text);
        readCells();
        if (m_told.cells.empty()) m_told.way = wayCalled(m_text);
        return m_told;
    }

private:
    QRegularExpressionMatch cut(QRegularExpression const& words) {
        auto const found = words.match(m_text);
        if (found.hasMatch()) m_text.remove(found.capturedStart(), found.capturedLength());
        return found;
    }

    // "I castle", but not "my castle to d1".
    bool readCastling() {
        static QRegularExpression const castling(
            R"(^\W*(\w+ )?castle\b(?! (to|from))|\bcastle (now|for|on|short|long|king|queen)|)"
            R"(\bcastling\b|\bi castled?\b|\btime to castle\b)"),
            onKingsSide(R"(\b(short|king\W?s?)\b|\bkingside)"),
            onQueensSide(R"(\b(long|queen\W?s?)\b|\bqueenside)");
        m_told.castles = game().m_gameCode == game_CHESS && m_text.contains(castling);
        if (m_told.castles)
            m_told.way.right = m_text.contains(onQueensSide) ? -1 : m_text.contains(onKingsSide) ? 1 : 0;
        return m_told.castles;
    }

    // Where the tiles are numbered, and not the cells.
    bool readTile() {
        static QRegularExpression const number(R"(\b(\d+)\b)");
        if (game().m_showTags && game().m_isPuzzle) m_told.tile = number.match(m_text).captured(1).toInt();
        return m_told.tile > 0;
    }

    // "The rook on the left", "the left rook", "the second man from the left"; "to the left" is a way.
    void readWhich() {
        static QRegularExpression const rank(R"(\b(second|2nd|third|3rd|fourth|4th|fifth|5th)(?: \w+)? )"
                                             R"(from the (?:left|right|top|bottom)\b)"),
            behind(R"((?:\b(?:on|at|from) (?:the|my) (?:(?:far|very|extreme) )?|^(?:the )?(?:far|very) ))"
                   R"((left|right|top|bottom|front|back)\b)"
                   R"((?! \w*(?:corner|row|column|file|rank|edge|side \w))(?:-hand)?(?: side)?)"),
            before(
                R"(\b(left|right|top|upper|bottom|lower|front|back)(?:-?hand|-?most)?(?= (?:one|piece|man|)"
                R"(pawn|knight|horse|bishop|rook|box|crate|tile|disc|stone|checker|king)\b))");
        if (auto const found = rank.match(m_text); found.hasMatch())
            m_told.rank = ordinalCalled(found.captured(1));
        auto found = cut(behind);
        if (!found.hasMatch()) found = cut(before);
        QString const side = found.captured(1);
        m_told.which = wayCalled(side == "top" || side == "upper"      ? "up"
                                 : side == "bottom" || side == "lower" ? "down"
                                 : side == "front"                     ? "ahead"
                                                                       : side);
    }

    // "Two squares", "one to the left", "up three"
    void readSteps() {
        static QString const way("(?:left|right|up|down|forwards?|ahead|back)");
        static QRegularExpression const steps(
            R"(\b(\w+) (?:squares?|steps?|spaces?|fields?|cells?|places?|points?|(?:to (?:the|my) )?)" + way +
            R"()\b|\b)" + way + R"((?: by)? (\w+))");
        auto const found = steps.match(m_text);
        m_told.steps = numberCalled(found.captured(1) + found.captured(2));
    }

    // "Swap my bishop for that knight", "swap the knights off"
    bool readTrade() {
        static QRegularExpression const trade(
            R"(\b(?:swap|trade|exchange|swapping|trading|exchanging|giv(?:e|ing) up(?=.* for ))\b(.*?))"
            R"((?:\b(?:for|against|with)\b(.*))?$)");
        auto const found = trade.match(m_text);
        std::optional<STONE_TYPE> const given = kindNamedIn(found.captured(1));
        if (!given) return false;
        m_told.takes = true;
        m_told.taken = found.captured(2).isEmpty() ? given : kindNamedIn(found.captured(2));
        m_text = found.captured(1);
        return true;
    }

    // "The knight takes his pawn", "take his pawn with my knight", but not "take my knight to f3"
    void readCapture() {
        static QRegularExpression const takes(
            R"(\b(takes?|took|taking|captures?|capturing|eats?|kills?|grabs?|beats?|)"
            R"(jumps?(?= (?:over )?(?:his|her|him|your|it)\b))\b)"),
            with(R"(\b(?:with|by|using)\b(.*)$)"), own(R"(\b(my|me|mine)\b)"),
            ofPawn(R"(\b\w+\W?s (?=pawn))"), word(R"(\b[a-z]+\b)");
        auto const found = takes.match(m_text);
        if (!found.hasMatch()) return;
        QString victim = m_text.mid(found.capturedEnd());
        auto const means = with.match(victim);
        victim = victim.left(means.hasMatch() ? means.capturedStart() : victim.size()).remove(ofPawn);
        m_told.taken = kindNamedIn(victim);
        bool const isOccupied = game().m_moveKind != kind_MOVE && !m_told.taken; // "take the middle column"
        if (isOccupied || victim.contains(own) || !wayCalled(victim).isNone()) return m_told.taken.reset();
        m_told.takes = true;
        m_text = m_text.left(found.capturedStart()) + means.captured(1) + ' ' + victim.remove(word);
    }

    // "The pawn in front of the king", "my king's pawn"
    void readPawnBefore() {
        static QRegularExpression const before(
            R"(\b(?:pawn|soldier|man|one) (?:\w+ ){0,2}in front of (?:the|my) (\w+)|)"
            R"(\b(king|queen|bishop|knight|rook)\W?s pawn)");
        auto const found = cut(before);
        std::wstring const name = (found.captured(1) + found.captured(2)).toStdWString();
        if (auto const kind = pieceCalled(game(), name)) m_told.begins = pawnBefore(*kind);
    }

    // "The queen's rook" began beside her.
    void readWing() {
        static QRegularExpression const wing(
            R"(\b(king|queen)\W?s (?:side )?(?=(?:knight|horse|bishop|rook|castle)\b))");
        if (auto const found = cut(wing); found.hasMatch())
            m_told.which.right = (found.captured(1) == "king") != isMirrored(board()) ? 1 : -1;
    }

    void readCells() {
        static QRegularExpression const ofColumn(R"(\b((?<=\bthe )a|(?<=\bmy )a|a(?=-)|[b-h])\W?pawn\b)");
        // "Put it in d": where stones fall, that is enough.
        static QRegularExpression const bareColumn(
            R"(^(?:.*\s)?([a-i]|\d)(?: (?:please|pls|then|now|again))?\W*$)");
        if (game().m_gameGroup == group_FOUR_IN_ROW) m_text.replace(bareColumn, "column \\1");
        auto const pawn = cut(ofColumn);
        m_told.cells = cellsNamedIn(m_text.toStdWString());
        if (pawn.hasMatch() && m_told.cells.empty())
            m_told.cells = pawnsOf(pawn.captured(1)[0].toLatin1() - 'a');
    }

    QString m_text;
    MoveWords m_told;
};

} // namespace

bool MoveWords::isEmpty() const {
    return !castles && !takes && !goesFar && !pushes && !kind && cells.empty() && !begins && way.isNone() &&
           which.isNone() && steps == 0 && tile == 0;
}

MoveWords moveWordsIn(std::wstring const& sentence) {
    return Reader(QString::fromStdWString(sentence).toLower()).read();
}

bool isWalk() { return game().m_isPuzzle && board().m_dimension == 4 && game().pieceToGoOn() >= 0; }

} // namespace chat
