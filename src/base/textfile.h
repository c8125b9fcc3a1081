#pragma once
#include "base/lines.h"

#include <map>
#include <string>

namespace mylb {

// Reads a text line by line, without comments and with its variables filled in. A reader of a format derives
// from it, sets the switches in its constructor and takes the lines in onLine.
class MyTextFile {
public:
    virtual ~MyTextFile() = default;

    // Reads everything. false: the file can't be opened, or is no text, which the log tells.
    bool readFile(std::wstring const& path);

    bool open(std::wstring const& path);
    // Goes on to the next line that counts and returns what onLine said to it; false at the end.
    bool readLine();
    // Line n of the file, from 1; if it doesn't count, the next one that does. false: there is no line n.
    bool readLine(int n);
    // The lines from here to the end, whether they count or not.
    int countLines();
    void close();

    std::wstring m_line;
    int m_lineNo = 0;
    std::wstring m_path, m_folder; // of the last file that was no resource

    std::wstring m_commentChars = L";#"; // each cuts the line, wherever it stands
    // Lines are left out from one that holds the first text to one that holds the second.
    std::wstring m_blockBegin, m_blockEnd;
    bool m_trim = true;
    bool m_skipEmpty = true;
    bool m_lowerCase = false;
    // Fills in "${FILE}", "${FOLDER}", "${APPLNAME}", "${APPL_FOLDER}" and the application's own variables.
    bool m_decode = false;
    // ".name=value" defines what ${name} stands for in the lines below.
    bool m_variables = false;
    std::map<std::wstring, std::wstring> m_vars; // by "${name}"

protected:
    // The line may be changed; false ends the reading.
    virtual bool onLine(std::wstring& line);
    // Fills in the reader's own variables, before all others.
    virtual void decodeLine(std::wstring& line);
    virtual void onClose();

private:
    bool isInBlock();
    void decode();
    bool define(); // true: the line defined a variable

    TextLines m_lines;
    int m_lineCount = 0;
    bool m_inBlock = false;
};

} // namespace mylb
