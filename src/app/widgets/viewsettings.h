// Which parts of the column beside the board the person wants to see.
#pragma once

struct ViewSettings {
    bool moves = true, controls = true, summary = true, gameTime = true;
    bool loadedGames = false; // the way back to the list of the file opened last
};
