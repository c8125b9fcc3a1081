#include "talk/arranging.h"

#include "talk/answer.h"
#include "talk/carryingout.h"
#include "talk/deeds.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"
#include "talk/saidbefore.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"
#include "talk/speaksof.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>
#include <utility>

using std::wstring;

namespace chat {

namespace {

bool namesPieces(std::vector<Order> const& orders) {
    return std::ranges::any_of(orders, [](Order const& order) {
        return std::ranges::any_of(order.named[MEANT], &NamedPieces::isNamed);
    });
}

bool areGone(std::vector<NamedPieces> const& pieces) {
    return !pieces.empty() && std::ranges::all_of(pieces, [](NamedPieces const& each) {
        return each.cells.empty() && standing(each).empty();
    });
}

// "Oops, take the one on h6 off again", "no, put him back in the middle" say more than "undo".
bool namesPlace(std::vector<Order> const& orders) {
    return std::ranges::any_of(orders, [](Order const& order) {
        bool const isMoved = !order.named[BECOMES].empty() && !order.named[BECOMES][0].cells.empty();
        return isMoved ||
               (removes(order) && std::ranges::any_of(order.named[MEANT], &NamedPieces::areCalled));
    });
}

// "The queens back where they belong", "the attackers as usual" asks for no others.
bool returnsSome(std::vector<Order> const& orders) {
    auto const areSome = [](NamedPieces const& each) {
        return each.kind.has_value() || (each.isNamed && each.side != STONE_FREE);
    };
    return orders.size() == 1 && (orders[0].says(Sense::HOME) || orders[0].says(Sense::START)) &&
           !removes(orders[0]) && !orders[0].named[MEANT].empty() &&
           std::ranges::all_of(orders[0].named[MEANT], areSome);
}

// "The usual position, but White has no queen"
Order startIn(std::vector<Order> const& orders) {
    Order start;
    bool const areOnly = std::ranges::any_of(orders, [](Order const& order) {
        return order.says(Sense::ONLY); // "but only with the pawns and kings"
    });
    if (areOnly) start.said.insert(Sense::ONLY);
    for (Order const& order : orders) {
        if (order.sideToMove != STONE_FREE) start.sideToMove = order.sideToMove;
        for (Role const role : {GONE, SPARED, MEANT, BECOMES})
            for (NamedPieces const& pieces : order.named[role])
                if (areOnly ? pieces.kind.has_value() : role < BECOMES ? removes(order) : role != BECOMES)
                    start.named[areOnly ? MEANT : GONE].push_back(pieces);
    }
    return start;
}

// "The usual position, but the black king is on g8 and the rook on f8": where these stand.
std::vector<NamedPieces> placedIn(std::vector<Order>& orders) {
    Pieces const start = piecesAtStart();
    std::vector<NamedPieces> placed;
    for (Order& order : orders) {
        std::vector<NamedPieces>&becomes = order.named[BECOMES], &meant = order.named[MEANT];
        if (removes(order)) continue;
        if (meant.size() == 1 && meant[0].cells.empty() && !becomes.empty() && becomes[0].areCalled)
            meant[0].cells = std::exchange(becomes, {})[0].cells, meant[0].areCalled = true;
        for (Role const role : {MEANT, SPARED})
            std::erase_if(order.named[role], [&](NamedPieces const& each) {
                bool const isElsewhere =
                    each.kind && each.areCalled && std::ranges::any_of(each.cells, [&](CELL const* cell) {
                        return start[cell->m_index].type != *each.kind;
                    });
                if (isElsewhere) placed.push_back(each);
                return isElsewhere;
            });
    }
    return placed;
}

wstring placeStartAsTold(wstring const& line) {
    static QRegularExpression const different(R"(\b(but|except|without|minus|missing|hasn't)\b)");
    std::vector<Order> orders = ordersIn(line);
    std::vector<NamedPieces> const placed = placedIn(orders);
    Order const start = startIn(orders);
    bool const isReduced =
        start.says(Sense::ONLY) && std::ranges::any_of(start.named[MEANT], &NamedPieces::isOwned);
    if (isReduced) return {}; // "but Black has only one rook"
    wstring const before = positionInSetup();
    wstring const begun = placeStart(start);
    wstring answer = begun;
    for (NamedPieces const& each : placed) {
        std::vector<CELL*> const from = standing({.side = each.side, .kind = each.kind});
        append(answer, L" ",
               each.count > 0 || from.empty() ? putPieces({.named = {{{each}}}})
                                              : movePieces({.named = {{{each}}}}));
    }
    for (Order const& order : orders) // "move the e pawns to e4 and e5"
        if (!order.named[MEANT].empty() && !order.named[BECOMES].empty())
            append(answer, L" ", carryOut(order).value_or(L""));
    joinChanges(before);
    bool const isPlain =
        answer == begun && std::ranges::all_of(start.named, &std::vector<NamedPieces>::empty);
    if (isPlain && QString::fromStdWString(line).toLower().contains(different))
        answer += L" What shall be different? Tell me, as in \"remove the " + examplePiece() + L"\".";
    return answer;
}

wstring emptyNamed(wstring const& line) {
    std::vector<CELL*> cells = cellsCalledIn(line);
    std::ranges::sort(cells);
    cells.erase(std::ranges::unique(cells).begin(), cells.end());
    return cells.empty() ? L"" : emptyCells(cells);
}

// "Get rid of it all, start again" wants no pieces back.
bool clearsToStart(std::vector<Order> const& orders) {
    return !namesPieces(orders) &&
           std::ranges::any_of(orders, [](Order const& order) { return order.says(Sense::START); });
}

wstring unclear() {
    return L"I'm not sure that I understood all of that, so nothing has changed. "
           L"Say it in simple words, as in " +
           inQuotes(examplePiece()) + L" or " + inQuotes(L"remove the " + examplePiece()) + L".";
}

} // namespace

wstring arrange(wstring const& line) {
    std::vector<Order> const orders = withWhatWasSaid(ordersIn(line));
    if (!std::ranges::all_of(orders, &Order::isClear)) return namesPieces(orders) ? unclear() : L"";
    auto const strange =
        std::ranges::find_if(orders, [](Order const& order) { return !order.strange.empty(); });
    if (strange != orders.end()) return carryOut(*strange).value_or(L"");
    wstring const before = positionInSetup();
    wstring answers;
    bool isWhole = true, isHeeded = true, isCorrection = false, isPut = false;
    for (Order const& order : orders) {
        bool const isOfLast = !order.named[MEANT].empty() && order.named[MEANT][0].isLast;
        if (isOfLast && !answers.empty() && positionInSetup() == before) break; // there is no "it" now
        bool const isDone = removes(order) && positionInSetup() != before && areGone(order.named[MEANT]);
        if (isDone) continue; // "just the kings, take the pawns off"
        std::optional<wstring> const answer = carryOut(order);
        append(answers, L" ", answer.value_or(L""));
        isWhole &= answer && (!answer->empty() || !namesPieces({order}));
        isHeeded &= answer.has_value();
        isCorrection |= order.says(Sense::OOPS) && !order.named[MEANT].empty();
        isPut |= !order.named[MEANT].empty() && !order.named[MEANT][0].isLast &&
                 (order.says(Sense::PUT) || order.says(Sense::GIVE));
    }
    joinChanges(before);
    if (isHeeded && answers.empty() && isCorrection)
        return L"Name the cells, please, as in \"move e4 to e5\".";
    if (isHeeded && answers.empty() && isPut) return missingInOrder(line);
    bool const isChanged = positionInSetup() != before;
    if (isWhole) rememberOrders(orders);
    if (isWhole || (isHeeded && !isChanged)) return answers;
    if (isChanged) restorePosition(before);
    return namesPieces(orders) ? unclear() : L"";
}

wstring placeAsTold(wstring const& pieces) {
    bool const isMove = game().m_moveKind != kind_MOVE && !pieces.empty(); // "place a disc on d3"
    if (board().m_setupState != setup_EDITING)
        return isMove ? L"" : L"\"place\" works only while a position is being set up.";
    if (pieces.starts_with(L"mirrored ")) return mirrorPosition(pieces);
    if (pieces.starts_with(L"start ")) {
        wstring const answer = placeStartAsTold(pieces);
        return answer.empty() ? unclear() : answer;
    }
    if (pieces == L"swapped") return swapPieces();
    if (pieces == L"cleared") return clearBoard();
    if (pieces.starts_with(L"emptied ")) return emptyNamed(pieces);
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
    static std::set<wstring> const undoing{L"Undo!", L"How do I undo in set-up?"};
    std::vector<Order> const orders = ordersIn(line);
    // "Wrong square, take the pawn off again" is one removal.
    bool const isRemoval = !speaksOf(line, "undo") && std::ranges::any_of(orders, [](Order const& order) {
        return removes(order) && !order.named[MEANT].empty() && order.named[MEANT][0].kind;
    });
    bool const isAsking = asksAnything(line), isCorrection = isRemoval || namesPlace(orders);
    constexpr wchar_t const* START = L"Put the pieces as a game begins!";
    bool const isSure = understood.degree == Understood::WELL && !understood.parts.empty();
    bool const isTold =
        !isQuestion(line) && std::ranges::all_of(understood.parts, [&](Understood::Part const& part) {
            // "A pawn stands wrong, how do I get rid of it"
            return (questions.contains(part.meaning.question) || part.meaning.question == START ||
                    (isCorrection && undoing.contains(part.meaning.question))) &&
                   (part.isOrder() || !isAsking);
        });
    auto const isAsked = [&](std::set<wstring> const& any) {
        return isSure && std::ranges::all_of(understood.parts, [&](Understood::Part const& part) {
                   return any.contains(part.meaning.question);
               });
    };
    if (isAsked(undoing) && understood.parts.size() > 1 && !isAsking)
        return undoInSetup(); // "that was wrong, take it back": once
    bool const areClear = std::ranges::all_of(orders, &Order::isClear);
    bool const isOrder = isSure ? isTold : !isAsking && areClear;
    bool const isSame = !isAsking && areClear && continuesLast(orders) && orders[0].says(Sense::SAME);
    if (!isOrder && !isSame) return {};
    static QRegularExpression const usual(
        R"(\b(usual|normal|standard|regular|ordinary|start(ing)?|initial|opening) (position|set-?up|board|start)\b)",
        QRegularExpression::CaseInsensitiveOption);
    bool const isFromStart = QString::fromStdWString(line).contains(usual) ||
                             (isSure && !returnsSome(orders) &&
                              std::ranges::any_of(understood.parts, [](Understood::Part const& part) {
                                  return part.meaning.question == START;
                              }));
    bool const isOfLast = orders.size() == 1 && orders[0].named[MEANT].size() == 1 &&
                          orders[0].named[MEANT][0].isLast && orders[0].says(Sense::HOME) &&
                          !orders[0].says(Sense::START);
    if (isFromStart && isOfLast) return undoInSetup(); // "ok, put it back"
    if (isFromStart) return placeAsTold(L"start " + line);
    if (isAsked({L"Clear the set-up!"}) && clearsToStart(orders)) return clearBoard();
    // "And the bishops", after others were removed
    bool const isRemovalUnsaid = isAsked({L"Remove those pieces!"}) && !continuesLast(orders) &&
                                 std::ranges::all_of(orders, [](Order const& order) {
                                     return !order.named[MEANT].empty() &&
                                            std::ranges::none_of(order.said, isAction) && !removes(order) &&
                                            !order.says(Sense::ONLY) && !order.says(Sense::EACH);
                                 });
    return arrange(isRemovalUnsaid ? L"remove " + line : line);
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
