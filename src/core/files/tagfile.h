// Reads the tag formats: [Name "value"] lines, then moves with comments, variations and glyphs.
#pragma once

#include "core/files/gamefile.h"

#include <map>

class BaseGame;

namespace nuvik {

class TagReader {
public:
    TagReader(GameFile& file)
        : m_file(file) {}

    void line(std::wstring const& text, int number);
    void end();

private:
    void tag(std::wstring const& line);
    void scan(std::wstring const& text);
    void endToken();
    void endComment();
    void beginGame();
    void endGame();
    void readTags(BaseGame const&);
    BaseGame* gameOfFile();
    std::wstring value(wchar_t const* name) const;
    int numberValue(wchar_t const* name) const;
    void fail(int line, std::wstring const& what);

    GameFile& m_file;
    int m_line = 0;
    bool m_blank = true;    // a tag after an empty line begins a game
    bool m_open = false;    // a game is being read
    int m_commentStart = 0; // its line, 0: outside
    int m_depth = 0;        // of variations
    std::wstring m_token, m_comment;

    GameInfo m_game;
    std::map<std::wstring, std::wstring> m_tags; // by name in small letters
    int m_moveCount = 0;
};

} // namespace nuvik
