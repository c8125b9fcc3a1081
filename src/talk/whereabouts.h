// Where the pieces of a kind stand, and what became of those that are gone.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring whereabouts(BaseGame const&, std::wstring const& question); // "Where is my other bishop?"

} // namespace chat
