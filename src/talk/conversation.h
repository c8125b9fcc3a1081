// Answers from the categories: finds the one for a sentence and fills in its template.
//
// Beside the elements of AIML 1.0.1 there is <command>, which runs its content as a typed command and gives
// the answer. It works only in the embedded files, reached from embedded files, and never with a dot. With
// asked="..." it answers that question instead while nothing may be changed. <passage> quotes what the rules
// say of its content, and <bot index="2"/> looks for its fact in the line before.
#pragma once
#include "talk/aimlparser.h"
#include "talk/variables.h"

#include <functional>

namespace chat {

struct Conversation {
    // The answers to the sentences of the text, joined, and none twice. A sentence has none without a
    // category, or with one that has no end. Text and answer are remembered.
    std::wstring answer(AIMLParser const&, std::wstring const& text);
    std::wstring remark(AIMLParser const&, std::wstring const& pattern); // empty: there is none

    // For <input> and <that>.
    void hear(std::wstring const& text);
    void say(std::wstring const& answer);

    std::function<std::wstring(std::wstring const& name, std::wstring const& sentence)> m_fact;
    std::function<std::wstring(std::wstring const& line)> m_command;
    bool m_mayAct = true;

    Variables m_variables;
    std::deque<std::wstring> m_inputs, m_answers; // the latest first
};

} // namespace chat
