// Text as the chat sees it: sentences of words, without case and punctuation.
#pragma once
#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace chat {

struct Word {
    std::wstring key;   // what is compared
    std::wstring typed; // what a wildcard gives back
};
using Words = std::vector<Word>;
using Keys = std::vector<std::wstring>;
using WordCounts = std::map<std::wstring, double>;

std::vector<std::wstring> sentencesOf(std::wstring_view text); // a question keeps its mark
bool isOrder(std::wstring const& sentence); // or a remark: it asks, forbids and supposes nothing
Keys keysOf(Words const&);
bool tells(WordCounts const&); // more than what is said all the time
std::wstring typedOf(std::span<Word const>);

// The word list, "words.txt": substitutions and synonyms, which hold for what is typed and for patterns
// alike, and the words that tell little. A pattern keeps these: it would be left with its wildcards.
class MyWord {
public:
    void load(std::wstring const& path);

    Words wordsOf(std::wstring_view sentence) const;
    Keys patternOf(std::wstring_view) const; // "*" and "_" stay

    // Each word once, without its ending, and with what it counts: 1, or less if it is said all the time.
    WordCounts countsOf(Keys const& sentence) const;

private:
    struct Replacement {
        Words words;
        bool isSynonym = false; // one word, for which a wildcard still gives what was typed
    };

    void add(std::wstring_view phrase, Replacement const&);
    Words replaced(Words) const;

    std::unordered_map<std::wstring, Replacement> m_replacements; // by the keys of a phrase
    size_t m_longestPhrase = 0;
    std::set<std::wstring> m_idle;
};

} // namespace chat
