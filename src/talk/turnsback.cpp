#include "talk/turnsback.h"

#include "core/play/xbase.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/namednumbers.h"
#include "talk/namedpieces.h"
#include "talk/puzzlefacts.h"

#include <QRegularExpression>

#include <algorithm>
#include <vector>

using std::wstring;

namespace chat {

namespace {

// Where in the game the turns begin that "undo" takes back one by one: the computer's go with them.
std::vector<int> turnsOfPeople() {
    XEngine const& engine = XBase::me()->m_engine;
    std::vector<int> turns;
    for (int i = 0; i < engine.m_moveNumber; ++i) {
        STONE const side = engine.m_history[i].side;
        bool const begins = i == 0 || engine.m_history[i - 1].side != side;
        if (begins && (!isAgainstComputer() || isPerson(side))) turns.push_back(i);
    }
    return turns;
}

// With the turn that allowed it. 0: nothing like that is told, or it never happened.
int turnsSinceLoss(wstring const& question) {
    static QRegularExpression const loss(R"(\b(lost|losing|had|traded|swapped|exchanged|took|gave)\b)",
                                         QRegularExpression::CaseInsensitiveOption);
    std::vector<NamedPieces> const pieces = piecesNamedIn(question);
    if (!QString::fromStdWString(question).contains(loss) || pieces.empty() || !pieces[0].kind) return 0;
    STONE const next = XBase::me()->m_engine.m_sideToMove;
    int const taken = lossOfLast(isPerson(next) ? next : otherSide(next), *pieces[0].kind);
    return taken < 0
               ? 0
               : int(std::ranges::count_if(turnsOfPeople(), [&](int turn) { return turn >= taken - 1; }));
}

// "Undo, undo, undo", "undo x3"; 0: it is no such line.
int timesSaid(QString const& text) {
    static QRegularExpression const one(R"(\b(undo|back)\b)", QRegularExpression::CaseInsensitiveOption),
        whole(R"(^\W*((undo|back)\W*)+(x ?(\d+))?\W*$)", QRegularExpression::CaseInsensitiveOption);
    auto const found = whole.match(text);
    if (!found.hasMatch()) return 0;
    return found.captured(4).isEmpty() ? int(text.count(one)) : found.captured(4).toInt();
}

} // namespace

wstring turnsBack(BaseGame const& game, wstring const& question) {
    static QRegularExpression const place(R"(\b(to|from|before|after|at|until|since)\b.* (move|step|turn)\b)",
                                          QRegularExpression::CaseInsensitiveOption),
        after(R"(\bafter\b)", QRegularExpression::CaseInsensitiveOption);
    QString const text = QString::fromStdWString(question);
    int turns = game.m_isPuzzle ? 0 : turnsSinceLoss(question);
    if (turns == 0 && text.contains(place)) {
        int const move = moveNumberNamedIn(question);
        int const kept = text.contains(after) ? move : move - 1; // of each side
        if (move > 0) turns = int(turnsOfPeople().size()) - kept * (isAgainstComputer() ? 1 : 2);
        if (move > 0 && turns <= 0) return L"later";
    } else if (turns == 0) {
        turns = std::max(numberNamedIn(question), timesSaid(text));
    }
    if (turns > 0) return std::to_wstring(turns);
    static QRegularExpression const fault(
        R"(\b(mistakes?|errors?|wrong|correct|right|well|good|fine|okay|ok)\b)",
        QRegularExpression::CaseInsensitiveOption);
    std::optional<int> const since = text.contains(fault) ? movesSinceMistake() : std::nullopt;
    return since ? std::to_wstring(*since) : L"";
}

} // namespace chat
