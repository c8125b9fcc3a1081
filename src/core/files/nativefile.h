// The program's own game files: sections in brackets, "key=value" lines, and the moves, ten to a line.
#pragma once

#include "core/files/gamefile.h"

namespace nuvik {

class NativeReader {
public:
    NativeReader(GameFile& file)
        : m_file(file) {}

    bool line(std::wstring const& text, int number); // false: no use to read on

private:
    void value(std::wstring const& key, std::wstring const& value);

    GameFile& m_file;
    std::wstring m_section;
};

std::wstring nativeText(GameInfo const&);

} // namespace nuvik
