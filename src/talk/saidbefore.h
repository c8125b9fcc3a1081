// What an order leaves out, since it was said before: "the same for black on row 7", "and the bishops".
#pragma once
#include "talk/orders.h"

#include <vector>

namespace chat {

void rememberOrders(std::vector<Order> const& carriedOut);
bool continuesLast(std::vector<Order> const&); // what was told last, if nothing has changed since
std::vector<Order> withWhatWasSaid(std::vector<Order> const&);

} // namespace chat
