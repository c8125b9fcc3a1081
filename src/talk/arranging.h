// Orders to the pieces of a position that is being set up, in ordinary words: "take the rook off a1 and put
// it on d1". Words become tokens (orderwords.h), these become orders (orders.h), and these are carried out.
#pragma once
#include "talk/understanding.h"

#include <string>

namespace chat {

std::wstring arrange(std::wstring const& line); // what was done, or why it wasn't; empty: it is no order
// The same for what was typed as talk.
std::wstring arrangeIfTold(std::wstring const& line, Understood const&);
std::wstring placeAsTold(std::wstring const& pieces); // the typed commands "place" and "remove"
std::wstring removeAsTold(std::wstring const& pieces);
std::wstring asOrder(std::wstring const& line); // "could you remove the queens?" wants no answer

} // namespace chat
