// Games as people name them: by name or alias, in any case and with the synonyms of the word list.
#pragma once
#include "talk/meanings.h"

class BaseGame;

namespace chat {

// Null: none.
BaseGame* gameCalled(MyWord const&, std::wstring const& name);
// The one with the longest name, and rather another than that on the board: "Enough checkers, give me chess."
BaseGame* gameNamedIn(MyWord const&, std::wstring const& sentence);
// "The Russian rules" are Russian Checkers, if any checkers is on the board.
BaseGame* kindNamedIn(MyWord const&, std::wstring const& sentence);
BaseGame* gameAlludedTo(std::wstring const& sentence); // "Was Carlsen the youngest?"

// The words of a sentence, with "game" for the name of one, and where it was typed, to which belongs whether
// it names the game on the board or another.
Saying sayingOf(MyWord const&, std::wstring const& sentence, Texts places);

} // namespace chat
