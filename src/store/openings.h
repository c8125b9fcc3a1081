// Variants of games (one a board size and sub-code), and their openings.
#pragma once
#include <string>
#include <vector>

class BaseGame;
class Opening;

namespace nuvik {

struct Variant {
    Variant(BaseGame const&); // as the game is now
    bool operator==(Variant const&) const = default;

    int gameCode, dimension, rows, cols, subCode;
};

// The caller has opened the database.
int getGameVarID(Variant const&);  // 0: the variant has no row yet
int needGameVarID(Variant const&); // creates the row; 0: that failed

// Fills the game's empty book. False: the game uses none, or none is stored.
bool loadOpenings(BaseGame&);
// The id of the new opening, 0: it wasn't stored, or its moves are there already.
int saveOpenings(BaseGame const&, Opening const&);
// A whole book. Sets the ids, also of those that are there already.
void saveOpenings(BaseGame const&, std::vector<Opening*> const&);
bool renameOpening(Opening&, std::wstring const& name);
bool deleteOpening(Opening const&);
// Also from the game's book, where the line that the person has chosen stays chosen.
bool deleteOpening(BaseGame&, int index);
bool deleteOpening(BaseGame&);  // all of its variant
void forgetOpenings(BaseGame&); // its book is read anew when it is next needed

} // namespace nuvik
