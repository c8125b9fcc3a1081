// Games as people name them: by name or alias, in any case and with the synonyms of the word list.
#pragma once
#include "talk/words.h"

class BaseGame;

namespace chat {

// Null: none.
BaseGame* gameCalled(MyWord const&, std::wstring const& name);
BaseGame* gameNamedIn(MyWord const&, std::wstring const& sentence); // the one with the longest name

// The words of the sentence, with "samegame" for the name of the game on the board, "othergame" for
// another's.
Keys withoutGameName(MyWord const&, std::wstring const& sentence);

} // namespace chat
