#pragma once

#include "core/board/codes.h"

#include <string>

class BaseGame;

// Rules, files and the reason of an end call the sides White and Black, also where the board shows them in
// other colours.
namespace nuvik {

std::wstring nameInTexts(BaseGame const&, STONE);
std::wstring inSeenColours(BaseGame const&, std::wstring text); // as the person reads it

} // namespace nuvik
