// "Guard e4", "how do I attack f7?": the moves that bring a piece to where it could take on that cell.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring movesReaching(BaseGame const&, std::wstring const& question); // empty: no cell is named

} // namespace chat
