// An order to the pieces in the words that are looked for: "fill it up with white" puts white on every cell.
#pragma once
#include <string>
#include <vector>

namespace chat {

std::vector<std::wstring> plainOrders(std::wstring const& line); // each by itself

std::wstring asOrder(std::wstring const& line); // "could you remove the queens?" wants no answer

} // namespace chat
