#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

class QIODevice;

namespace mylb {

// A file or a resource, open for reading if that is possible. Text in UTF-16 comes as UTF-8.
std::unique_ptr<QIODevice> openText(std::wstring const& path);

// The lines of a file, of an embedded resource (":/...") or of a text in memory, of any length and without
// their ends (LF, CR or both). A line is read as UTF-8, one that isn't as Latin-1.
class TextLines {
public:
    TextLines();
    ~TextLines();

    // false: it can't be opened, error() tells why.
    bool open(std::wstring const& path);
    void openText(std::wstring_view text);
    void close();
    void rewind();
    // false: the end.
    bool next(std::wstring& line);
    int64_t position() const; // in bytes, of the line that comes next

    std::wstring error() const;
    // The reading has ended before a line so long that this is no text. Empty: it hasn't.
    std::wstring const& fault() const { return m_fault; }

private:
    bool fill();

    std::unique_ptr<QIODevice> m_device;
    std::string m_bytes;
    int64_t m_start = 0; // their place in the file
    std::wstring m_fault;
    size_t m_next = std::string::npos; // where the next line begins in them
};

} // namespace mylb
