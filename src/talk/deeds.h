// What can be done with the pieces of a position that is set up, and which of it an order asks for.
#pragma once
#include "talk/orders.h"

#include <optional>
#include <string>

namespace chat {

// What was done, or why it wasn't; nothing: a part of the order would be left out.
std::optional<std::wstring> carryOut(Order const&);
bool removes(Order const&);

} // namespace chat
