// Numbers as figures or words.
#pragma once
#include <string>

class QString;

namespace chat {

int numberCalled(QString const& word);               // "12", "twelve"; 0: it is none
int ordinalCalled(QString const& word);              // "3rd", "third"
int numberNamedIn(std::wstring const& sentence);     // the first; 0: there is none
int moveNumberNamedIn(std::wstring const& sentence); // "move 12", "the fifth turn"; 0: none
int stepsNamedIn(std::wstring const& sentence);      // "two levels easier", "much harder"; 0: it tells none

} // namespace chat
