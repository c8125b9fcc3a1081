#include "talk/arranging.h"

#include "talk/answer.h"
#include "talk/carryingout.h"
#include "talk/onboard.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>

using std::wstring;

namespace chat {

namespace {

bool isOfAll(Order const& order) {
    return std::ranges::all_of(order.named[MEANT], [](NamedPieces const& each) {
        return each.areAll && each.side == STONE_FREE && !each.kind && each.cells.empty() && !each.isOne;
    });
}

wstring whatIsStrange(wstring const& strange) {
    if (strange.back() <= L'9') return L"This board has no cell " + strange + L".";
    return L"Nobody is " + strange + L" here. The sides are " + game().getStoneName(STONE_X) + L" and " +
           game().getStoneName(STONE_O) + L".";
}

bool removes(Order const& order) {
    return order.says(Sense::REMOVE) || order.says(Sense::OFF) || order.says(Sense::FEWER);
}

// "Put the queen on d4" moves her, if there is just one.
bool isOfKnown(Order const& order) {
    if (order.named[MEANT].size() != 1) return false;
    NamedPieces pieces = order.named[MEANT][0];
    if (!pieces.isKnown || !pieces.isOne || !pieces.kind || pieces.cells.size() != 1) return false;
    pieces.cells.clear();
    return standing(pieces).size() == 1;
}

// "A rook to e8" comes there; so does "it" after "take the rook off a1".
bool isPut(Order const& order) {
    if (order.says(Sense::MOVE) || order.named[MEANT].empty()) return false;
    NamedPieces const& pieces = order.named[MEANT][0];
    return pieces.isNew || (pieces.isLast && removedLast());
}

// "Three each", "only kings", "the king against two rooks" is a whole position.
bool composes(Order const& order) {
    auto const& meant = order.named[MEANT];
    auto const isOf = [&](STONE side) {
        return std::ranges::any_of(meant,
                                   [&](auto const& each) { return each.side == side && each.count > 0; });
    };
    bool const hasOnlyMen = game().m_maxStoneType <= type_KING;
    bool const areCalled = std::ranges::any_of(meant, &NamedPieces::areCalled);
    bool const isAgainst =
        std::ranges::any_of(order.named[OPPONENTS], [](auto const& each) { return !each.isSide(); });
    if (isAgainst || order.says(Sense::KEEP) || order.says(Sense::NONE)) return true;
    return !areCalled && (order.says(Sense::ONLY) ||
                          (hasOnlyMen && (order.says(Sense::EACH) || (isOf(STONE_X) && isOf(STONE_O)))));
}

wstring carryOut(Order const& order) {
    auto const& becomes = order.named[BECOMES];
    bool const hasPlace = !becomes.empty() && !becomes[0].cells.empty();
    bool const isStart = order.says(Sense::START) || (order.says(Sense::HOME) && !order.says(Sense::BEFORE));
    if (!order.strange.empty()) return whatIsStrange(order.strange);
    if (isStart && !hasPlace && !order.says(Sense::MAKE) && !order.says(Sense::AGAINST))
        return placeStart(order);
    if (order.says(Sense::SWAP) && (becomes.empty() || !becomes[0].isNew)) return exchangePieces(order);
    if (hasPlace && isPut(order)) return putPieces(order);
    if (removes(order) && !hasPlace) {
        bool const areAll = isOfAll(order) && order.named[SPARED].empty() && order.isClear &&
                            !order.says(Sense::EXCEPT) &&
                            (!order.named[MEANT].empty() || order.says(Sense::ALL));
        return areAll ? clearBoard() : removePieces(order);
    }
    if (composes(order)) return composePosition(order);
    if (order.says(Sense::CROWN) || order.says(Sense::OTHER) || (!becomes.empty() && !hasPlace))
        return changePieces(order);
    bool const isMoved =
        hasPlace || order.way != Sense::UNKNOWN || order.says(Sense::MOVE) || isOfKnown(order);
    return isMoved ? movePieces(order) : putPieces(order);
}

// "The usual position, but White has no queen"
Order startIn(wstring const& line) {
    Order start;
    for (Order const& order : ordersIn(line))
        for (Role const role : {GONE, SPARED, MEANT})
            if (role != MEANT || removes(order))
                start.named[GONE].insert(start.named[GONE].end(), order.named[role].begin(),
                                         order.named[role].end());
    return start;
}

} // namespace

wstring arrange(wstring const& line) {
    wstring const before = positionInSetup();
    wstring answers;
    bool isClear = true, isCorrection = false, isPut = false;
    for (Order const& order : ordersIn(line)) {
        wstring const answer = carryOut(order);
        append(answers, L" ", answer);
        bool const isLeftOver =
            answer.empty() && std::ranges::any_of(order.named[MEANT], &NamedPieces::isNamed);
        isClear &= order.isClear && !isLeftOver;
        isCorrection |= order.says(Sense::OOPS) && order.isClear && !order.named[MEANT].empty();
        isPut |= !order.named[MEANT].empty() && !order.named[MEANT][0].isLast &&
                 (order.says(Sense::PUT) || order.says(Sense::GIVE));
    }
    joinChanges(before);
    if (answers.empty() && isCorrection) return L"Name the cells, please, as in \"move e4 to e5\".";
    if (answers.empty() && isPut) return missingInOrder(line);
    bool const isDone = positionInSetup() != before;
    return isClear || !isDone
               ? answers
               : L"I'm not sure that I understood all of that; \"undo\" takes it back. " + answers;
}

wstring placeAsTold(wstring const& pieces) {
    if (board().m_setupState != setup_EDITING)
        return L"\"place\" works only while a position is being set up.";
    if (pieces.starts_with(L"mirrored ")) return mirrorPosition(pieces);
    if (pieces.starts_with(L"start ")) return placeStart(startIn(pieces));
    if (pieces == L"swapped") return swapPieces();
    if (pieces == L"cleared") return clearBoard();
    return pieces.empty() ? placeStart({}) : arrange(pieces);
}

wstring removeAsTold(wstring const& pieces) {
    return board().m_setupState == setup_EDITING ? arrange(L"remove " + pieces) : wstring();
}

wstring arrangeIfTold(wstring const& line, Understood const& understood) {
    static std::set<wstring> const questions{L"Put these pieces there!", L"Put these pieces somewhere!",
                                             L"Remove those pieces!",    L"Swap the pieces!",
                                             L"Empty that cell!",        L"How do I move a piece in set-up?",
                                             L"Clear the set-up!",       L"How do I put a piece there?",
                                             L"How do I remove a piece?"};
    bool const isAsking = asksAnything(line);
    bool const isSure = understood.degree == Understood::WELL && !understood.parts.empty();
    bool const isTold =
        !isQuestion(line) && std::ranges::all_of(understood.parts, [&](Understood::Part const& part) {
            // "A pawn stands wrong, how do I get rid of it"
            return questions.contains(part.meaning.question) && (part.isOrder() || !isAsking);
        });
    return (isSure ? isTold : !isAsking) ? arrange(line) : L"";
}

wstring asOrder(wstring const& line) {
    static QRegularExpression const request(
        R"(\b(?:can|could|would|will) you (?:please |kindly |just |maybe )?(?=(?:put|remove|take|set|swap|move|clear|add|make|place|)"
        R"(turn|give|delete|change|fill|wipe|get rid)\b))",
        QRegularExpression::CaseInsensitiveOption);
    QString text = QString::fromStdWString(line);
    if (!text.contains(request)) return line;
    return text.remove(request).remove(QRegularExpression("\\?\\s*$")).toStdWString();
}

} // namespace chat
