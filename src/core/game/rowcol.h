// Board sizes as the catalogue of engines writes them: "(8,8);(10,10)".
#pragma once

#include <string_view>
#include <vector>

namespace nuvik {

struct RowCol {
    int row = 0, col = 0;
    bool operator==(RowCol const&) const = default;
};

bool strToRowCol(std::wstring_view text, RowCol&);              // "[8,10]", "(8,10)" or "8,10"
void strToRowCol(std::wstring_view text, std::vector<RowCol>&); // appends, up to the first that is none
bool isRowCol(RowCol const&, std::vector<RowCol> const&);

} // namespace nuvik
