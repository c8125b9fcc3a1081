// Words that are the same but for a letter or two.
#pragma once
#include <string>

namespace chat {

std::wstring singularOf(std::wstring const& word); // the word itself, if it doesn't look like a plural

// One letter too many, too few, wrong or in its neighbour's place.
bool isSlipOf(std::wstring const& typed, std::wstring const& word);

} // namespace chat
