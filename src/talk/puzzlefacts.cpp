#include "talk/puzzlefacts.h"

#include "core/kinds/puzzlegame.h"
#include "core/play/xbase.h"

using std::wstring;

namespace chat {

wstring leftInPuzzle(BaseGame const& game) {
    auto const* const puzzle = dynamic_cast<PuzzleGame const*>(&game);
    return puzzle ? puzzle->progress() : L"";
}

wstring whetherSolvable(BaseGame const& game) {
    XBase& base = *XBase::me();
    auto* const puzzle = dynamic_cast<PuzzleGame*>(base.m_pGame);
    if (!puzzle) return game.m_displayName + L" is no puzzle.";
    std::optional<int> const sound = puzzle->soundMoves();
    int const moves = base.m_engine.m_moveNumber;
    if (!sound) return L"I can't tell. If you get stuck, \"undo\" takes moves back.";
    if (*sound >= moves) return L"Nothing has gone wrong yet, as far as I see: it can still be solved.";
    int const back = moves - *sound;
    return L"It can't be solved from here: move " + std::to_wstring(*sound + 1) + L", " +
           game.moveAsShown(base.m_engine.m_history[*sound]) + L", was the mistake. " +
           (back == 1 ? L"\"undo\" takes it back."
                      : L"With \"undo\", " + std::to_wstring(back) + L" times, you are back before it.");
}

wstring adviceInPuzzle(BaseGame const& game) {
    auto* const puzzle = dynamic_cast<PuzzleGame*>(XBase::me()->m_pGame);
    CELL const* const target = puzzle && !game.m_isEnded ? puzzle->nextTarget() : nullptr;
    return target ? L"Go to " + target->toString(game.m_notation) + L"." : whetherSolvable(game);
}

} // namespace chat
