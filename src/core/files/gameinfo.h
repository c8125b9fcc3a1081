// One game of a game file: its header and its moves.
#pragma once

#include "core/game/gamerecord.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace nuvik {

enum FILE_GAME_TYPE : int { file_NATIVE = 0, file_POS = 1, file_PGN = 2, file_PDN = 3, file_PSN = 4 };

// Where a game begins in its file: at a "[". Unlike a column, this doesn't depend on the line's encoding.
struct FilePlace {
    int64_t line = 0;       // the bytes before it
    int bracketsBefore = 0; // in that line
};

struct GameInfo : GameRules {
    int m_gameCode = 0;                     // GAME_CODE or PDN number
    int m_side = STONE_FREE;                // to move in a set-up position
    int m_year = 0, m_month = 0, m_day = 0; // months from 0
    std::wstring m_date;
    int m_result = result_NONE;
    std::wstring m_reason; // of an end that was told here
    int m_isEndDue = 0;    // the last move has ended it, but that is still to be told and stored
    std::wstring m_nameX, m_nameO;
    int m_levelX = 0, m_levelO = 0; // level, rating or grade
    std::wstring m_event, m_eventCountry, m_eventType, m_eventRounds;
    std::wstring m_site, m_round, m_eco;
    std::wstring m_source, m_sourceDate;
    std::wstring m_whiteTeam, m_blackTeam, m_whiteTeamCountry, m_blackTeamCountry;
    int m_plyCount = 0;
    std::wstring m_fen, m_board, m_gameSetup; // start position
    std::wstring m_moves;
    int m_shownMove = -1;    // of a game that is kept, -1: its last
    int m_openingIndex = -1; // likewise: what the computer is to follow, -1 at random
    MoveNotation m_notation = notation_DEFAULT;
    std::map<int, std::wstring> m_moveComments; // by half-move, from 0
    int64_t m_startLine = 0;                    // counted from 1, for messages
    FilePlace m_begin;
    std::optional<FilePlace> m_end; // where the next one begins, even one that isn't played here

    // As files count them, from 1. Any other number counts as not given.
    void setMonth(int month) { m_month = month >= 1 && month <= 12 ? month - 1 : 0; }
    std::wstring date() const { // with the month as it is stored
        return std::to_wstring(m_year) + L'.' + std::to_wstring(m_month) + L'.' + std::to_wstring(m_day);
    }
};

} // namespace nuvik
