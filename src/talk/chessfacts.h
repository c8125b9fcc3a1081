// What concerns the king in the games of chess.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring check(BaseGame const&);
std::wstring castling(BaseGame const&);

} // namespace chat
