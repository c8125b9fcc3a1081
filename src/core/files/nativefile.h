// The program's own game files: sections in brackets, "key=value" lines, and the moves, ten to a line.
#pragma once

#include "base/lines.h"
#include "core/files/gamefile.h"

namespace nuvik {

class NativeReader {
public:
    NativeReader(GameFile& file, std::function<void()> afterGame)
        : m_file(file)
        , m_afterGame(std::move(afterGame)) {}

    void read(mylb::TextLines&);

private:
    bool readLine(std::wstring const& text); // false: no use to read on
    void readValue(std::wstring const& key, std::wstring const& value);
    void beginGame();
    void endGame();

    GameFile& m_file;
    std::function<void()> const m_afterGame;
    std::wstring m_section;
    int m_line = 0;
    FilePlace m_place; // of that line
};

bool isNative(mylb::TextLines&); // by its first line
std::wstring nativeText(GameInfo const&);

} // namespace nuvik
