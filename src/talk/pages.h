// What the bot quotes from a game's three pages. Each answer ends with a link to the game's help.
#pragma once
#include <string>
#include <vector>

class BaseGame;

namespace chat {

std::wstring helpLink(BaseGame const&);
std::wstring rulesOf(BaseGame const&);                                  // the whole page
std::wstring beginningOf(BaseGame const&, std::wstring const& pageKey); // as far as it needs no picture

// From the rules, or else from the goal. Empty: there is none.
std::wstring passageOn(BaseGame const&, std::vector<std::wstring> const& words); // on any of them

// A page in the program's markup, without its title.
std::wstring plainText(std::wstring const& page);

} // namespace chat
