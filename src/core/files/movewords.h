// The moves of one game of a tag file, sorted out from their numbers, marks and remarks.
#pragma once

#include "core/files/gameinfo.h"

#include <string_view>
#include <vector>

namespace nuvik {

class MoveWords {
public:
    void add(std::wstring_view word);
    void addComment(std::wstring const&);
    bool empty() const { return m_words.empty(); }

    int writeTo(GameInfo&) const; // the move list and its comments; how many moves
    void clear();

private:
    struct Word {
        std::wstring text;
        bool isNumber;     // digits only: a move's number without its dot, or a move
        bool fitsAsNumber; // it goes on with the count of the moves
    };
    bool completes(std::wstring_view word) const;

    std::vector<Word> m_words;
    std::vector<std::pair<size_t, std::wstring>> m_comments; // behind so many words
    int m_lastNumber = 0;
    bool m_hasDots = false;
};

} // namespace nuvik
