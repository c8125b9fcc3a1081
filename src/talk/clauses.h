// The parts of a long sentence, each of which may say something by itself.
#pragma once
#include <string>
#include <vector>

namespace chat {

// Only the last of them may be a single word.
std::vector<std::wstring> clausesOf(std::wstring const& sentence);

} // namespace chat
