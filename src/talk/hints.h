// The hints on a game's help page.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring hintOn(BaseGame const&); // another one each time

} // namespace chat
