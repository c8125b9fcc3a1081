// What a position of chess offers to its sides. All are empty in other games.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring ownPlan(BaseGame const&); // for the person
std::wstring idlePieces(BaseGame const&);
std::wstring passedPawns(BaseGame const&);
std::wstring forks(BaseGame const&);                                   // by the next move
std::wstring checksNow(BaseGame const&);                               // likewise
std::wstring weakSpots(BaseGame const&, std::wstring const& question); // of the side that it asks for

} // namespace chat
