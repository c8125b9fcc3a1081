// Which question a sentence asks, learned from thousands of sentences by "make_meanings"
// (tools/make_meanings.cpp). A feature has marks for a number of traits that were found while learning, and
// so has a question: the one whose traits the features of a sentence have together is asked. So words that
// are used alike stand for each other.
#pragma once
#include "talk/words.h"

#include <array>
#include <cstdint>

namespace chat {

using Texts = std::vector<std::wstring>;

inline constexpr wchar_t const* MEANINGS_FILE = L":/resources/talk/meanings.bin";
inline constexpr wchar_t const* SMALL_TALK = L"Just talking."; // the question of what wants no answer

struct Saying {
    Keys words;
    Texts places; // where it was typed
};

// Its words, pairs of near ones and their parts, so that a slip of the fingers or a plural does little harm.
// As hashes, without repetitions.
std::vector<uint32_t> featuresOf(Saying const&);

// Of the whole, as it is typed in that place.
uint32_t hashOf(Saying const&, std::wstring const& place);

struct Meaning {
    std::wstring question; // empty: none of those that are known
    double certainty = 0;  // from 0 to 1
};

class Meanings {
public:
    static constexpr size_t TRAITS = 128;
    static constexpr float MARK = 1.f / 16; // the unit of the marks
    using Marks = std::array<int8_t, TRAITS>;

    struct Question {
        std::wstring text, place; // empty: it is asked everywhere
        Marks marks{};
        bool isAskedIn(Texts const& places) const;
    };

    void load(std::wstring const& path);
    void save(std::wstring const& path) const;

    Meaning of(Saying const&) const;
    std::wstring called(std::wstring const& text, Texts const& places) const; // asked in its own words

    std::vector<Question> m_questions;
    // By their hashes, in order.
    std::vector<std::pair<uint32_t, Marks>> m_features;
    std::vector<std::pair<uint32_t, uint16_t>> m_learned; // sentences known by heart, and their questions
};

} // namespace chat
