// Answers from the categories: finds the one for a sentence and fills in its template.
//
// Beside the elements of AIML 1.0.1 there is <command>, which runs its content as a typed command and gives
// the answer. It works only in the embedded files, reached from embedded files, and never with a dot. With
// asked="..." it answers that question instead if the person only asked: a question changes nothing.
#pragma once
#include "talk/aimlparser.h"
#include "talk/variables.h"

#include <functional>

namespace chat {

struct Conversation {
    // The answers to the sentences of the text, joined. One that has no category, an empty answer or no end
    // gets that of m_notUnderstood. None is given twice.
    std::wstring answer(AIMLParser const&, std::wstring const& text);
    std::wstring remark(AIMLParser const&, std::wstring const& pattern); // unasked; empty: there is none

    std::function<std::wstring(std::wstring const& name, std::wstring const& sentence)> m_fact;
    std::function<std::wstring(std::wstring const& line)> m_command;
    std::function<std::wstring(std::wstring const& sentence)> m_notUnderstood;
    std::function<bool(std::wstring const& sentence)> m_isQuestion = [](auto&) { return false; };
    // The question that a sentence stands for where it is said, before any pattern is tried; empty: none.
    std::function<std::wstring(std::wstring const& sentence)> m_meantHere = [](auto&) { return L""; };

    Variables m_variables;
    std::deque<std::wstring> m_inputs, m_answers; // the latest first; each input is one sentence
};

} // namespace chat
