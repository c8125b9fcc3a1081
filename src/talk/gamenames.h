// Games as people name them: by name or alias, in any case and with the synonyms of the word list.
#pragma once
#include "talk/words.h"

class BaseGame;

namespace chat {

struct NamedGame {
    BaseGame* game = nullptr; // null: none; else the one with the longest name
    Keys rest;                // the words beside the name
};
NamedGame gameNamedIn(MyWord const&, std::wstring const& sentence);

} // namespace chat
