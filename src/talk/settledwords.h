// Some words of an order say what they mean only beside others.
#pragma once
#include "talk/orderwords.h"

namespace chat {

void settle(std::vector<Token>&, STONE person); // who types it

} // namespace chat
