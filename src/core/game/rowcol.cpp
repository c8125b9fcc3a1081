#include "core/game/rowcol.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>

namespace nuvik {

bool strToRowCol(std::wstring_view text, RowCol& size) {
    size = {};
    if (text.size() < 3) return false;
    if (text.front() == L'[' || text.front() == L'(') text = text.substr(1, text.size() - 2);
    size_t const comma = text.find(L',');
    if (comma == text.npos) return false;
    size = {mylb::toInt(text.substr(0, comma)), mylb::toInt(text.substr(comma + 1))};
    return true;
}

void strToRowCol(std::wstring_view text, std::vector<RowCol>& sizes) {
    RowCol size;
    for (std::wstring const& part : mylb::splitByWords(text, L";")) {
        if (!strToRowCol(mylb::trim(part, L" "), size) || size.row <= 0 || size.col <= 0) return;
        sizes.push_back(size);
    }
}

bool isRowCol(RowCol const& size, std::vector<RowCol> const& sizes) {
    return std::ranges::count(sizes, size);
}

} // namespace nuvik
