#include "core/files/tagscanner.h"

#include "base/text.h"

#include <algorithm>

namespace nuvik {

namespace {

constexpr wchar_t const* BLANKS = L" \t";

// A "]" behind this text of a tag belongs to its value.
bool isInQuotes(std::wstring_view tag) {
    size_t const open = tag.find(L'"'), last = tag.find_last_not_of(BLANKS);
    if (open == tag.npos) return false;
    if (last == open || tag[last] != L'"') return true; // not all programs escape the quotes inside
    size_t const backslashes = last - 1 - tag.find_last_not_of(L'\\', last - 1);
    return backslashes % 2;
}

std::wstring unquoted(std::wstring value) {
    if (value.front() != L'"') return value;
    value.erase(0, 1);
    if (size_t const quote = value.rfind(L'"'); quote != value.npos) value.erase(quote);
    for (size_t i = 0; i + 1 < value.size(); ++i)
        if (value[i] == L'\\' && (value[i + 1] == L'"' || value[i + 1] == L'\\')) value.erase(i, 1);
    return value;
}

} // namespace

void TagScanner::scan(mylb::TextLines& lines) {
    for (std::wstring line; lines.next(line); m_place = {lines.position()}) {
        ++m_line;
        m_isLineEmpty = m_state == State::moves;
        line += L'\n';
        for (wchar_t const c : line) {
            if (m_state == State::moves)
                inMoves(c);
            else if (m_state == State::tag)
                inTag(c);
            else
                inComment(c);
            if (c == L'[') ++m_place.bracketsBefore;
        }
        if (m_isLineEmpty) m_afterBlank = true;
    }
    if (m_state == State::comment) onError(m_startLine);
}

void TagScanner::inMoves(wchar_t c) {
    if (mylb::isSpace(c)) return endWord();
    if (m_isLineEmpty && (c == L'#' || c == L'%')) return begin(State::ignoredLine);
    m_isLineEmpty = false;
    if (c == L'[') {
        m_tagPlace = m_place;
        return begin(State::tag);
    }
    m_afterBlank = false;
    switch (c) {
    case L'{': return begin(State::comment);
    case L';': return begin(State::restOfLine);
    case L'(':
    case L')':
        endWord();
        m_depth = std::max(m_depth + (c == L'(' ? 1 : -1), 0);
        return;
    case L'$': endWord(); break; // a glyph is a word of its own
    }
    if (!m_depth) m_text += c;
}

void TagScanner::inTag(wchar_t c) {
    if (c == L']' && !isInQuotes(m_text)) return endTag();
    if (c != L'\n') {
        m_text += c;
        return;
    }
    size_t const bracket = m_text.rfind(L']'); // it was the end after all; without one it is no tag
    m_text.resize(bracket == m_text.npos ? 0 : bracket);
    endTag();
}

void TagScanner::inComment(wchar_t c) {
    if (c != (m_state == State::comment ? L'}' : L'\n')) {
        if (c != L'\n' || !m_text.ends_with(L' ')) m_text += c == L'\n' ? L' ' : c;
        return;
    }
    std::wstring const text = mylb::trim(m_text);
    if (m_state != State::ignoredLine && !m_depth && !text.empty()) onComment(text);
    m_text.clear();
    m_state = State::moves;
}

void TagScanner::begin(State state) {
    endWord();
    m_state = state;
    m_startLine = m_line;
}

void TagScanner::endWord() {
    if (!m_text.empty()) onWord(m_text);
    m_text.clear();
}

void TagScanner::endTag() {
    std::wstring const text = mylb::trim(m_text);
    m_text.clear();
    m_state = State::moves;
    size_t const blank = text.find_first_of(BLANKS);
    if (blank == text.npos) return onError(m_line);
    m_depth = 0;
    onTag(mylb::lowerCase(text.substr(0, blank)), unquoted(mylb::trim(text.substr(blank))), m_afterBlank);
    m_afterBlank = false;
}

} // namespace nuvik
