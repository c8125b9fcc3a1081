// Level sets in the usual text format: rows of signs, something else between two levels, ";" before a
// comment, and lines like "@name=..." for the set's name, author, website and comment.
#pragma once

#include "core/play/sokobangroup.h"

namespace sokoban {

// Appends the file's levels that can be played; its key lines override what the set has. Returns a line for
// each level that is left out, with its number in the file and the reason.
std::vector<std::wstring> loadFromFile(SokobanGroup&, std::wstring const& path);
// The sets that come with the program.
std::vector<SokobanGroup> builtInSets();
// Each of them is logged.
void dropUnplayableLevels(SokobanGroup&);

} // namespace sokoban
