// The size of the board, as it is told in words.
#pragma once
#include <QString>

#include <optional>
#include <string>

namespace chat {

// "19 by 19", "the small board", "bigger": what is wrong with it, empty: it is chosen. Nothing: the words
// name no size.
std::optional<std::wstring> chooseBoardSize(QString words);
std::wstring boardSizeNow(); // and the others that there are

} // namespace chat
