// One set of a game's weights as text. Its file is one line: every value, followed by a comma.
#pragma once
#include <string>

class BaseGame;

namespace nuvik {

std::wstring weightToString(double); // six digits, whatever the locale
std::wstring weightsToString(BaseGame const&, int set, wchar_t afterEach);

// Both answer what went wrong, empty: nothing.
[[nodiscard]] std::wstring saveGameEAToFile(BaseGame const&, int set, std::wstring const& path);
// A weight for whose place the file has no number stays as it is.
[[nodiscard]] std::wstring loadGameEAFromFile(BaseGame&, int set, std::wstring const& path);

} // namespace nuvik
