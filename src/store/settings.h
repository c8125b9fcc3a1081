// What the program remembers of itself and of every game. The caller has opened the database, but for
// saveAttributes().
#pragma once
#include <string>

class BaseGame;

namespace nuvik {

void saveAttributes(); // everything, when the program ends
void loadAttributes(); // everything, when it starts; the engines are known by then

void saveAttributes(BaseGame const*); // the game's state and its settings
void saveCurrentGame(BaseGame const*);
BaseGame* setCurrentGame(); // the one that was saved, or null

void saveAppAttribute(std::wstring const& name, std::wstring const& value);
void saveGameAttr(BaseGame const*, std::wstring const& name, std::wstring const& value);

} // namespace nuvik
