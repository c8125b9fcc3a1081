// The colours of the board, as they are wished for in words.
#pragma once
#include <QString>

#include <optional>
#include <string>

namespace chat {

// "Make it green", "the old colours back", "I can't tell the squares apart": what is to be said of it, empty:
// it is done. Nothing: the words don't tell which colours are wanted.
std::optional<std::wstring> chooseColours(QString words);
std::wstring refusedColours(QString const& words); // why they can't be had; empty: nothing like that is said
std::wstring coloursNow();

constexpr wchar_t const* NAME_A_COLOUR =
    L"name one for the board: yellow, green, orange, blue, white, brown or dark. The pieces change with it";

} // namespace chat
