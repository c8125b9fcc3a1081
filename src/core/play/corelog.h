// How the log shows the core's values.
#pragma once

#include "base/logger.h"
#include "core/board/cell.h"
#include "core/board/move.h"

#include <string>

namespace mylb {

struct XLogger {
    static std::wstring out(STONE); // "x", "o", "b"
    static std::wstring out(MoveCode);
    static std::wstring out(MOVE_TYPE);
    static std::wstring out(STONE_TYPE, STONE side); // "Black Rook"
    static std::wstring out(CELL const* from, CELL const* to, MoveNotation);
};

Logger& operator<<(Logger&, STONE);
Logger& operator<<(Logger&, MoveCode);
Logger& operator<<(Logger&, MOVE_TYPE);
Logger& operator<<(Logger&, GAME_PLAYER); // "Computer(1)"
Logger& operator<<(Logger&, CELL const&);
Logger& operator<<(Logger&, XMoveH const&);
Logger& operator<<(Logger&, XMove const&);

} // namespace mylb
