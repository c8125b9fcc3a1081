// Answers from the categories: finds the one for a sentence and fills in its template.
//
// Beside the elements of AIML 1.0.1 there are two for the embedded files:
// - <command> runs its content as a typed command if the person tells the program to, and then its answer is
//   all that is said. Who only asks gets what stands behind it. With asked="yes" it changes nothing, and runs
//   for a question, too. It works only in files reached from embedded files, and never with a dot.
// - <passage> quotes what the rules say of its content or, if that is empty, of the sentence. If they
//   say nothing, the category has no answer.
#pragma once
#include "talk/aimlparser.h"
#include "talk/variables.h"

#include <functional>

namespace chat {

struct Conversation {
    // The answers to the sentences that are understood, joined. Empty: there is none. The place is the game's
    // name or "set-up".
    std::wstring answer(AIMLParser const&, std::wstring const& text, std::wstring const& place = {});
    // To what the same text may mean, and says so. It changes nothing.
    std::wstring guess(AIMLParser const&, std::wstring const& text, std::wstring const& place);
    std::wstring remark(AIMLParser const&, std::wstring const& pattern); // unasked; empty: there is none

    // What the elements <bot> and <passage> tell the one who said the sentence. Empty: nothing.
    std::function<std::wstring(std::wstring const& name, std::wstring const& sentence)> m_fact;
    std::function<std::wstring(std::wstring const& words, std::wstring const& sentence)> m_passage;
    std::function<std::wstring(std::wstring const& line)> m_command;
    std::function<WordCounts(std::wstring const& sentence)> m_counts;

    Variables m_variables;
    std::deque<std::wstring> m_inputs, m_answers; // the latest first; each input is a sentence
};

} // namespace chat
