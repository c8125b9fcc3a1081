#include "store/databasestore.h"

bool DatabaseStore::commitTransaction() {
    if (g_XDB.commitTransaction()) return true;
    g_XDB.rollbackTransaction();
    return false;
}

std::wstring DatabaseStore::saveAttributes() {
    g_XDB.waitAgain(); // the last chance
    std::wstring const error = nuvik::saveAttributes(), archiveError = saveEndedGames();
    return error.empty() ? archiveError : error;
}

std::wstring DatabaseStore::saveChanges() {
    std::wstring const error = nuvik::saveChanges();
    return error.empty() ? saveEndedGames() : error;
}

void DatabaseStore::saveEndedGame(BaseGame const& game, GAME_RESULT result, GAME_PLAYER x, GAME_PLAYER o,
                                  WIN_PLAYER winner, nuvik::GameInfo const* info) {
    if (g_XDB.keepsNothing()) return;
    nuvik::EndedGame ended(game, result, x, o, winner, info);
    if (!ended.save().empty() && !info) m_unsavedGames.push_back(std::move(ended)); // an import has its file
}

std::wstring DatabaseStore::saveEndedGames() {
    std::wstring error;
    std::erase_if(m_unsavedGames, [&](nuvik::EndedGame const& game) {
        if (error.empty()) error = game.save();
        return error.empty();
    });
    return error;
}
