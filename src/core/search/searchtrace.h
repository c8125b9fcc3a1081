// Writes the tree of one search to a file, for whoever works on a game's evaluation.
#pragma once

#include "core/board/move.h"

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>

class SearchTrace {
public:
    explicit SearchTrace(std::wstring const& path); // without a file nothing is written
    ~SearchTrace();

    void restart();                                       // forgets what was written
    void open(int level, GAMEMOVE const&, bool followed); // a move of an expanded node
    void close(int level, double value);                  // after the search below it
    void leaf(int level, GAMEMOVE const* moves, int count);
    void victory(int level, GAMEMOVE const&, STONE side);
    void noMoves(int level, STONE side);
    void line(std::string_view text) { m_file << text << '\n'; } // a game's own search

private:
    void move(int level, GAMEMOVE const&, char const* end);

    std::filesystem::path m_path;
    std::ofstream m_file;
};
