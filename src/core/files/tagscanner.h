// Cuts a file of the tag formats into tags, words and comments, character by character. Variations and lines
// that begin with "#" or "%" are left out.
#pragma once

#include "base/lines.h"
#include "core/files/gameinfo.h"

#include <string>

namespace nuvik {

class TagScanner {
public:
    virtual ~TagScanner() = default;
    void scan(mylb::TextLines&);

protected:
    // [Name "value"]; the name in small letters. afterBlank: an empty line stands before it.
    virtual void onTag(std::wstring const& name, std::wstring const& value, bool afterBlank) = 0;
    virtual void onWord(std::wstring_view) {}
    virtual void onComment(std::wstring const&) {}
    virtual void onError(int /*line*/) {}

    int m_line = 0;
    FilePlace m_tagPlace; // of the last tag

private:
    enum class State { moves, tag, comment, restOfLine, ignoredLine };

    void inMoves(wchar_t);
    void inTag(wchar_t);
    void inComment(wchar_t);
    void begin(State);
    void endWord();
    void endTag();

    State m_state = State::moves;
    std::wstring m_text; // of the word, tag or comment in hand
    FilePlace m_place;   // of the character in hand
    int m_startLine = 0; // of the tag or comment in hand
    int m_depth = 0;     // of variations
    bool m_isLineEmpty = true, m_afterBlank = true;
};

} // namespace nuvik
