// What the program remembers of itself and of every game. Several copies of it may share the file, so each
// writes only what it has changed since it read or wrote last, and the rows that are missing.
#pragma once
#include <string>

class BaseGame;

namespace nuvik {

inline constexpr wchar_t PLAYS_BOTH_SIDES[] =
    L"You play both sides now. \"Players\" brings the computer back.";

// When the program starts. The caller has opened the database, and the engines are known by then.
// Returns whether a person now plays in the place of the computer, which else would begin by itself. A puzzle
// has no players.
bool loadAttributes();
void forgetWhatIsSaved();   // the file is another: all that the program holds is to be written into it
BaseGame* setCurrentGame(); // the one that was saved, or null

// These write all or nothing, and answer with the reason of a failure, empty: there was none.
std::wstring saveAttributes(); // everything, when the program ends
// All but the moves of the game on the board. Opens the database only if there are changes.
std::wstring saveChanges();

} // namespace nuvik
