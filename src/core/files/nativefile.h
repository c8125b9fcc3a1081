// The program's own game files: sections in brackets, "key=value" lines, and the moves, ten to a line.
#pragma once

#include "base/lines.h"
#include "core/files/gamefile.h"

namespace nuvik {

class NativeReader {
public:
    NativeReader(GameFile& file)
        : m_file(file) {}

    void read(mylb::TextLines&);

private:
    bool line(std::wstring const& text, int number); // false: no use to read on
    void value(std::wstring const& key, std::wstring const& value);

    GameFile& m_file;
    std::wstring m_section;
};

std::wstring nativeText(GameInfo const&);

} // namespace nuvik
