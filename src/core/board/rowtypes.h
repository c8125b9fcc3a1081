// What a stone would make on a cell, as CELL::checkCell names it. The five-in-a-row games rank these.
#pragma once

#include "core/board/cell.h"

// A four needs one more stone to be five. "Weak": a stone of the row can be captured.
constexpr MOVE_ROW_TYPE row_OVERLINE{1};
constexpr MOVE_ROW_TYPE row_WEAK_FOUR{4};
constexpr MOVE_ROW_TYPE row_CLOSED_FOUR{5};
constexpr MOVE_ROW_TYPE row_WEAK_FIVE{8};
constexpr MOVE_ROW_TYPE row_BROKEN_THREE{12};
constexpr MOVE_ROW_TYPE row_OPEN_THREE{13};
constexpr MOVE_ROW_TYPE row_WEAK_BROKEN_FOUR{14};
constexpr MOVE_ROW_TYPE row_CROSS{18}; // an open three, and two lines that may become one
constexpr MOVE_ROW_TYPE row_FORK_3_3{19};
constexpr MOVE_ROW_TYPE row_FORK_3_4{20};
constexpr MOVE_ROW_TYPE row_FORK_4_4{21};
constexpr MOVE_ROW_TYPE row_FOURS_IN_LINE{22};
constexpr MOVE_ROW_TYPE row_BROKEN_FOUR{25};
constexpr MOVE_ROW_TYPE row_OPEN_FOUR{26};
constexpr MOVE_ROW_TYPE row_OPEN_BROKEN_FOUR{27};
constexpr MOVE_ROW_TYPE row_OPEN_FOUR_AND_THREE{38};
constexpr MOVE_ROW_TYPE row_OPEN_FOUR_AND_FOUR{39};
constexpr MOVE_ROW_TYPE row_FIVE{41};

constexpr int ROW_TYPES = row_FIVE + 1;
