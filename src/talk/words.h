// Text as the matcher sees it: sentences of words, without case and punctuation.
#pragma once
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

std::vector<std::wstring> sentencesOf(std::wstring_view text); // a question keeps its mark
Keys keysOf(Words const&);
std::wstring typedOf(std::span<Word const>);

// The substitutions and synonyms of "words.txt". They hold for what is typed and for patterns alike, and none
// leaves a word out: a pattern would be left with its wildcards.
class MyWord {
public:
    void load(std::wstring const& path);

    Words wordsOf(std::wstring_view sentence) const;
    Keys patternOf(std::wstring_view) const; // "*" and "_" stay
    // The text with its telling words as they are spelled, if there is a slip of the fingers in one.
    std::wstring withoutSlips(std::wstring const& text) const;

private:
    struct Replacement {
        Words words;
        bool isSynonym = false; // one word, for which a wildcard still gives what was typed
    };

    void add(std::wstring_view phrase, Replacement const&);
    Words replaced(Words) const;
    std::wstring withoutSlip(std::wstring const& word) const;

    std::unordered_map<std::wstring, Replacement> m_replacements; // by the keys of a phrase
    size_t m_longestPhrase = 0;
    std::set<std::wstring> m_telling, m_nearTelling;
};

} // namespace chat
