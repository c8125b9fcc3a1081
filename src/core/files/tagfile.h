// Reads the tag formats: [Name "value"] tags, then moves with comments, variations and glyphs.
#pragma once

#include "core/files/gamefile.h"
#include "core/files/movewords.h"
#include "core/files/tagscanner.h"

#include <map>

class BaseGame;

namespace nuvik {

class TagReader : private TagScanner {
public:
    TagReader(GameFile& file, std::function<void()> afterGame)
        : m_file(file)
        , m_afterGame(std::move(afterGame)) {}

    void read(mylb::TextLines&);

private:
    void onTag(std::wstring const& name, std::wstring const& value, bool afterBlank) override;
    void onWord(std::wstring_view) override;
    void onComment(std::wstring const&) override;
    void onError(int line) override { fail(line, L"Invalid format"); }

    void endGame();
    void readTags(BaseGame const&);
    void readMoves();
    BaseGame* gameOfFile();
    std::wstring value(wchar_t const* name) const;
    int numberValue(wchar_t const* name) const;
    void fail(int line, std::wstring const& what);

    GameFile& m_file;
    std::function<void()> const m_afterGame;
    bool m_open = false;     // a game is being read
    bool m_hasWords = false; // so its tags are over

    GameInfo m_game;
    std::map<std::wstring, std::wstring> m_tags; // by name in small letters
    MoveWords m_moves;
    std::wstring m_loggedWords;
};

int findGameType(mylb::TextLines&); // the first number that a tag "GameType" gives, 0: none

} // namespace nuvik
