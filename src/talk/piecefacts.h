// What holds for the pieces of chess that a question names.
#pragma once
#include <string>

class BaseGame;
class CELL;

namespace chat {

// In whole sentences. Empty: another game, or no such piece is named.
std::wstring safety(BaseGame const&, std::wstring const& question);    // what attacks it, what guards it
std::wstring aims(BaseGame const&, std::wstring const& question);      // what it attacks
std::wstring hindrance(BaseGame const&, std::wstring const& question); // what keeps it from moving

// The cell of the only piece that is meant: "how do I guard my queen"; null: none, or several.
CELL const* cellMeantIn(std::wstring const& question);

} // namespace chat
