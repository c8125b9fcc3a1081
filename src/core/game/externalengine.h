// An outside engine program, as the catalogue and the person describe it. The drivers live above the core.
#pragma once

#include "core/board/codes.h"
#include "core/game/gamesettings.h"
#include "core/game/rowcol.h"
#include "core/notation/fen.h"

#include <memory>
#include <string>
#include <vector>

class BaseGame;
class BaseGameCore;

class ExternalEngine {
public:
    static inline std::vector<std::unique_ptr<ExternalEngine>> all;
    static inline std::wstring home_folder;
    static inline std::vector<std::wstring> uninstalled; // of the catalogue, without their program

    static ExternalEngine* findByName(BaseGameCore const*, std::wstring const& name);
    // Adds an engine and offers it in its game. Null: it has no name, or there is no program at the path.
    static ExternalEngine* create(BaseGame&, std::wstring const& name, std::wstring const& path,
                                  std::wstring const& url, std::wstring const& protocol, int levelScale = 1);

    std::wstring getSupportedSizes() const; // "(8,8);(10,10)"
    // Up to the first that can't be read; the game's others are excluded.
    void setSupportedSizes(std::wstring const&);
    bool setBoardSizeAsNeeded() const; // false, and a message: it doesn't play on the game's present board

    int m_id = 0; // in the database, 0 until stored
    BaseGameCore* m_pGame = nullptr;
    std::wstring m_name, m_path, m_arguments, m_url, m_note;
    std::wstring m_protocol; // "uci", "usi", ...
    FenProperties m_fen;
    std::vector<std::wstring> m_options;
    std::vector<nuvik::RowCol> m_supportedSizes, m_excludedSizes;
    int m_levelScale = 0, m_hashSize = 0;
    bool m_isUserEngine = false; // added by the person
    bool m_cleansLogs = false;
    bool m_takesMoveTime = true, m_needsNoGameTime = false;

    // Of the running search.
    double m_score = 0;
    std::wstring m_forecast;
    int m_depth = -1, m_nodes = 0;
};
