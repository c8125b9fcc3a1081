// What each puzzle tells of itself.
#pragma once
#include <optional>
#include <string>

class BaseGame;
struct XMove;

namespace chat {

std::wstring leftInPuzzle(BaseGame const&);      // empty: it is none, or there is nothing to count
std::wstring whetherSolvable(BaseGame const&);   // from here, and if not, since when
std::wstring whetherSolvableAfter(XMove const&); // empty: that can't be told
std::optional<int> movesSinceMistake();          // and it itself; nothing: that can't be told
std::wstring adviceInPuzzle(BaseGame const&); // where to go next; if it isn't known, whether it is solvable
std::wstring inWords(XMove const&);           // "Push the box on c2 right."
std::wstring placeOfKeeper(BaseGame const&);  // empty: nobody walks there
std::wstring boxesAndGoals(BaseGame const&);
// How long it is; empty: that isn't found in a moment.
std::wstring shortestSolution(BaseGame const&, bool fromHere);
std::wstring tilesToSlide(BaseGame const&); // empty: it has no numbered tiles, or they aren't shuffled yet
std::wstring placeOfTile(BaseGame const&, std::wstring const& question); // of the one that is named

} // namespace chat
