// What the pieces of chess attack and guard from where they stand, whoever is to move.
#pragma once
#include "core/board/codes.h"

#include <optional>
#include <string>
#include <vector>

class BaseBoard;
class BaseGame;
class CELL;

namespace chat {

using Cells = std::vector<CELL const*>;

bool isChessToSee(BaseGame const&); // not while the computer thinks, nor in a set-up

// On each way up to the first piece, and with that; of a pawn, where it takes.
Cells sightOf(BaseBoard&, CELL const& piece);
Cells looksAt(BaseBoard&, STONE side, CELL const& target); // the side's pieces that have it in sight
// Exactly the cells between, if the piece goes like that on an empty board; a pawn also goes ahead.
std::optional<Cells> wayTo(BaseBoard&, CELL const& piece, CELL const& target);
bool isWorthTaking(BaseBoard&, CELL const& piece, CELL const& taker); // for nothing, or for less

std::wstring titleOf(CELL const& piece);                    // "your knight on f3"
std::wstring titlesOf(Cells pieces);                        // "your pawns on b2 and d2 and your king on e1"
std::wstring sentence(std::wstring text);                   // with a capital and a full stop
std::wstring allOf(std::vector<std::wstring> const& items); // "a, b and c"

} // namespace chat
