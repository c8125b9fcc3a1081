// Numbers as figures or words.
#pragma once
#include <string>

class QString;

namespace chat {

int numberCalled(QString const& word);           // "12", "twelve"; 0: it is none
int numberNamedIn(std::wstring const& sentence); // the first; 0: there is none

} // namespace chat
