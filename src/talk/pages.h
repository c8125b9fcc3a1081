// What the bot quotes from a game's three pages. Each answer ends with a link to the game's help.
#pragma once
#include "talk/words.h"

class BaseGame;

namespace chat {

std::wstring helpLink(BaseGame const&);
std::wstring rulesOf(BaseGame const&);                                  // the whole page
std::wstring beginningOf(BaseGame const&, std::wstring const& pageKey); // as far as it needs no picture

// The paragraph on the goal or the rules that speaks of the same. Empty: none has that share of it.
std::wstring passageOn(BaseGame const&, MyWord const&, WordCounts const& said, double share);

// A page in the program's markup, without its title.
std::wstring plainText(std::wstring const& page);

} // namespace chat
