#include "core/play/corelog.h"

#include "core/game/basegame.h"
#include "core/play/engine.h"

namespace {

template<size_t N>
std::wstring nameOf(wchar_t const* const (&names)[N], int index) {
    return index >= 0 && index < int(N) ? names[index] : L"";
}

constexpr wchar_t const* STONES[] = {L"x", L"o", L"", L"b"};
constexpr wchar_t const* CODES[] = {L"Err", L"Ok", L"Invalid", L"Again", L"Win", L"Null", L"Lose"};
constexpr wchar_t const* MOVE_TYPES[] = {L"PreMove", L"TempMove", L"Back", L"Permanent"};
constexpr wchar_t const* PLAYERS[] = {L"Man", L"Computer", L"Computer 1", L"Computer 2"};
constexpr wchar_t const* PIECES[] = {
    L"Stone", L"King",   L"",        L"",      L"Pawn",  L"Bishop",  L"Knight", L"Rook",   L"Queen",
    L"King",  L"",       L"",        L"King",  L"Pawn",  L"Knight",  L"Bishop", L"Rook",   L"Lance",
    L"Gold",  L"Silver", L"+Bishop", L"+Rook", L"+Pawn", L"+Silver", L"+Lance", L"+Knight"};

BaseGame const& game() { return *XEngine::pMe->m_pGame; }

} // namespace

namespace mylb {

std::wstring XLogger::out(STONE stone) { return nameOf(STONES, stone); }
std::wstring XLogger::out(MoveCode code) { return nameOf(CODES, code - move_ERR); }
std::wstring XLogger::out(MOVE_TYPE type) { return nameOf(MOVE_TYPES, type); }

std::wstring XLogger::out(STONE_TYPE type, STONE side) {
    std::wstring const name = nameOf(PIECES, type);
    return game().getStoneName(side) + L' ' + (name.empty() ? std::to_wstring(type) : name);
}

std::wstring XLogger::out(CELL const* from, CELL const* to, MoveNotation notation) {
    std::wstring text = from ? from->toString(notation) : L"";
    if (from && to) text += L'-';
    return to ? text + to->toString(notation) : text;
}

Logger& operator<<(Logger& log, STONE stone) { return log.write(XLogger::out(stone)); }
Logger& operator<<(Logger& log, MoveCode code) { return log.write(XLogger::out(code)); }
Logger& operator<<(Logger& log, MOVE_TYPE type) { return log.write(XLogger::out(type)); }

Logger& operator<<(Logger& log, GAME_PLAYER player) {
    return log.write(nameOf(PLAYERS, player), L'(', int(player), L')');
}

Logger& operator<<(Logger& log, CELL const& cell) { return log.write(cell.toString(game().m_notation)); }

Logger& operator<<(Logger& log, XMoveH const& move) {
    std::wstring text;
    game().m_pBoard->toString(text, game().m_notation, move, false, L'-');
    return log.write(text);
}

Logger& operator<<(Logger& log, XMove const& move) {
    BaseBoard const& board = *game().m_pBoard;
    return log.write(XLogger::out(board.cell(move.from), board.cell(move.to), game().m_notation));
}

} // namespace mylb
