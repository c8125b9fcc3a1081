// Turns a sentence into the question that it means, as "wordings.txt" lists them; that file tells its form.
// A wording fits only if it accounts for every word, so a key word among strange ones means nothing.
#pragma once
#include "talk/words.h"

#include <bitset>
#include <map>
#include <optional>
#include <unordered_set>

namespace chat {

inline constexpr wchar_t const* WORDINGS_FILE = L":/resources/talk/wordings.txt";

class Wordings {
public:
    explicit Wordings(MyWord const& words)
        : m_words(words) {}

    void load(std::wstring const& path);
    void learn(std::wstring const& name); // its words are no slips of the fingers, but may be meant by one

    std::wstring respelt(std::wstring const& sentence) const; // with known words for slips

    // Of the questions of that section of the file, "" being its beginning. Empty: there is none.
    std::wstring meant(Keys const& sentence, std::wstring const& section = {}) const;
    // The same with a few strange words aside. Any of them may be what the sentence is about, so that it is
    // only a guess.
    struct Near {
        std::wstring question;
        bool isGuess = true;
    };
    Near nearest(Keys const& sentence, std::wstring const& section = {}) const;
    // The words to look for in the rules; none if it is no question. The vague ones only help to choose.
    struct Telling {
        Keys words, vague;
    };
    Telling tellingWords(Keys const& sentence) const;

    bool isQuestion(Keys const& sentence) const; // by the words that it begins with
    // By the same: does it only tell something, and if so, is that a wish or an answer?
    struct Beginning {
        bool tells = false, wants = false;
    };
    Beginning beginning(Keys const& sentence) const;
    bool isLimited(Keys const& sentence) const;   // "all, but not ..."
    bool isPointless(Keys const& sentence) const; // without the one before it: "Is that possible?"

    std::vector<std::wstring> questions() const;

private:
    using Choice = std::vector<Keys>; // words and phrases, of which any will do

    struct Wording {
        std::vector<Choice> needed;
        Choice allowed;
    };
    struct Subject {
        std::wstring section, question;
        Choice allowed;    // in all its wordings
        Choice vocabulary; // what any of them needs
        std::vector<Wording> wordings;
    };
    class Sentence;
    static constexpr size_t MAX_WORDS = 32;
    using Places = std::bitset<MAX_WORDS>; // of words in a sentence

    void readLine(std::wstring const&);
    Choice readChoice(std::wstring const& text);
    bool knows(std::wstring const& word) const;
    std::wstring const& mended(std::wstring const& word) const;
    Keys formsOf(std::wstring const& word) const;
    Sentence read(Keys const&) const;
    Places idleIn(Sentence const&) const;
    size_t beginOf(Sentence const&) const; // behind its courtesies
    bool isQuestion(Sentence const&) const, isRequest(Sentence const&) const;
    std::wstring bestFit(Sentence const&, std::wstring const& section,
                         std::optional<size_t> strangeWords = {}) const;

    MyWord const& m_words;
    std::map<std::wstring, Choice> m_classes;
    std::vector<Subject> m_subjects;
    std::wstring m_section; // that is being read
    std::unordered_set<std::wstring> m_vocabulary;
    mutable std::unordered_map<std::wstring, std::wstring> m_mended; // each slip is looked up once
};

} // namespace chat
