// Finds which of several texts a sentence speaks of: the one that has most of what the sentence tells. A word
// tells the more, the fewer of the texts have it.
#pragma once
#include "talk/words.h"

#include <functional>

namespace chat {

class NearestText {
public:
    void add(WordCounts const&); // the next text

    struct Found {
        int text = -1;
        double share = 0;   // of what the sentence tells; 1 is all
        bool isOnly = true; // no other is as near
    };
    // Of equal texts the first. `weight` tells what a text counts; 0 leaves it out.
    Found find(WordCounts const& sentence, std::function<double(int text)> const& weight) const;

private:
    std::vector<int> const* textsWith(std::wstring const& word) const;

    std::unordered_map<std::wstring, std::vector<int>> m_texts; // by their words
    int m_size = 0;
};

} // namespace chat
