// Which question a sentence asks, learned from thousands of sentences by "make_meanings"
// (tools/make_meanings.cpp): each feature of a sentence speaks for some questions and against others.
#pragma once
#include "talk/words.h"

#include <cstdint>

namespace chat {

using Texts = std::vector<std::wstring>;

inline constexpr wchar_t const* MEANINGS_FILE = L":/resources/talk/meanings.bin";
inline constexpr wchar_t const* SMALL_TALK = L"Just talking."; // the question of what wants no answer

struct Saying {
    Keys words;
    Texts places; // where it was typed
};

// Its words, pairs of them and their parts, so that a slip of the fingers or a plural does little harm. As
// hashes, without repetitions.
std::vector<uint32_t> featuresOf(Saying const&);

struct Meaning {
    std::wstring question; // empty: none of those that are known
    double certainty = 0;  // from 0 to 1
};

class Meanings {
public:
    struct Question {
        std::wstring text, place; // empty: it is asked everywhere
        bool isAskedIn(Texts const& places) const;
    };
    struct Weight {
        uint16_t question = 0;
        int8_t value = 0;
    };
    static constexpr double WEIGHT_UNIT = 1. / 16;

    void load(std::wstring const& path);
    void save(std::wstring const& path) const;

    Meaning of(Saying const&) const;
    std::wstring called(std::wstring const& text, Texts const& places) const; // asked in its own words

    std::vector<Question> m_questions;
    std::unordered_map<uint32_t, std::vector<Weight>> m_weights; // by feature
};

} // namespace chat
