// What is asked of a position of checkers.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring wayToKing(BaseGame const&);   // where a man becomes one, and how far the foremost has to go
std::wstring dueCaptures(BaseGame const&); // of which one has to be made now; empty: none has

} // namespace chat
