// The parts of a long sentence, each of which may say something by itself.
#pragma once
#include <string>
#include <vector>

namespace chat {

// None, if it has but one. What is denied ("..., but not the whole solution") is left out.
std::vector<std::wstring> clausesOf(std::wstring const& sentence);

} // namespace chat
