// Sokoban's level sets, as the game plays and the database keeps them.
#pragma once

#include <string>
#include <vector>

struct SokobanItem {
    int seq = 0; // number in its set, from 1
    int rows = 0, cols = 0;
    std::wstring board;    // rows, each ended by a line feed
    std::wstring solution; // empty: none is known
};

struct SokobanGroup {
    int id = 0; // in the database, 0 until stored
    int currentLevel = 0;
    std::wstring name, author, file, url, comments;
    bool createdByUser = false;
    std::vector<SokobanItem> levels;
};
