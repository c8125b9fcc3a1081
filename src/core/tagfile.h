// Reads the tag formats: [Name "value"] lines, then moves with comments, variations and glyphs.
#pragma once

#include "core/gamefile.h"

#include <map>

namespace nuvik {

class TagReader {
public:
    TagReader(GameFile& file)
        : m_file(file) {}

    void line(std::wstring const& text, int number);
    void end();

private:
    enum class State { moves, comment, variation };

    void tag(std::wstring const& text, int number);
    void scan(std::wstring const& text);
    void endToken();
    void endComment();
    void endGame();

    GameFile& m_file;
    State m_state = State::moves;
    bool m_blank = true;                         // a tag after an empty line begins a game
    bool m_open = false;                         // a game is being read
    int m_depth = 0;                             // of variations
    std::map<std::wstring, std::wstring> m_tags; // by name in small letters
    std::vector<std::wstring> m_moves;
    std::wstring m_token, m_comment;
    int m_line = 0;
    GameInfo m_game;
};

} // namespace nuvik
