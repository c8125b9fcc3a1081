// Directions, as the person sees the board.
#pragma once
#include "core/board/cell.h"
#include "core/board/move.h"

#include <QString>

#include <algorithm>
#include <cstdlib>

namespace chat {

struct Way {
    int right = 0, up = 0;

    bool isNone() const { return right == 0 && up == 0; }
    Way direction() const { return {(right > 0) - (right < 0), (up > 0) - (up < 0)}; }
    int length() const { return std::max(std::abs(right), std::abs(up)); }
    bool operator==(Way const&) const = default;
};

Way placeOf(CELL const&);
Way wayOf(XMove const&); // none if it begins nowhere
// "up and to the left"; the first word of each kind holds.
Way wayCalled(QString const& text);

} // namespace chat
