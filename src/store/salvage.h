// What becomes of a damaged database file.
#pragma once
#include <string>

namespace nuvik {

// Copies all rows that can be read; a torn page costs no others than its own. Both have the same tables.
void salvageRows(std::wstring const& damaged, std::wstring const& into);

// One file's content takes the place of the other's, at once and for everybody who has that open.
bool replaceContent(std::wstring const& of, std::wstring const& by);

} // namespace nuvik
