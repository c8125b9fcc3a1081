#pragma once
#include "base/date.h"

#include <string>
#include <vector>

namespace mylb {

// Appends a text for each observance of that day.
void getDayDescription(std::vector<std::wstring>& out, MyDate const& date);

} // namespace mylb
