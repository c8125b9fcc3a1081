// Writes the tree of one search to a file, for whoever works on a game's evaluation.
#pragma once

#include "core/board/move.h"

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>

class SearchTrace {
public:
    static constexpr size_t MOST_BYTES = 50'000'000; // then only the open elements are still closed

    explicit SearchTrace(std::wstring const& path); // without a file nothing is written
    ~SearchTrace();

    void restart();                                       // forgets what was written
    void open(int level, GAMEMOVE const&, bool followed); // a move of an expanded node
    void close(int level, double value);                  // after the search below it
    void leaf(int level, GAMEMOVE const* moves, int count);
    void victory(int level, GAMEMOVE const&, STONE side);
    void noMoves(int level, STONE side);
    void line(std::string_view text); // a game's own search

private:
    bool isFull() const;
    void write(int level, std::string_view text);
    void move(int level, GAMEMOVE const&, char const* end);

    std::filesystem::path m_path;
    std::ofstream m_file;
    size_t m_bytes = 0;
    uint32_t m_openLevels = 0; // a bit for each whose move is written, but not its end
};
