// The other words that a word may stand for.
#pragma once
#include <string>
#include <vector>

namespace chat {

std::wstring singularOf(std::wstring const& word); // the word itself, if it doesn't look like a plural
std::wstring stemOf(std::wstring const& word);     // without "ed" and "ing" either

// The word without "ing" or "ed", and with one slip of the fingers undone; the likeliest first. The shorter
// the word, the fewer slips are tried, since they would lead to other words.
std::vector<std::wstring> otherSpellings(std::wstring const& word);

} // namespace chat
