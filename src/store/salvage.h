// What becomes of a damaged database file.
#pragma once
#include <string>

namespace nuvik {

// Copies all rows that can be read; a torn page costs no others than its own. Both have the same tables.
// false: the new file can't be written, and has got nothing.
bool salvageRows(std::wstring const& damaged, std::wstring const& into);

// One file takes the place of the other, as a whole and for everybody who has that open. false: nothing has
// changed.
bool replaceFile(std::wstring const& damaged, std::wstring const& by);

} // namespace nuvik
