// Answers from the categories: finds the one for a sentence and fills in its template.
//
// Beside the elements of AIML 1.0.1 there is <command>, which runs its content as a typed command and gives
// the answer. It works only in the embedded files, reached from embedded files, and never with a dot. With
// asked="..." it answers that question instead if the person only asked: a question changes nothing.
// <passage> quotes what the rules say of its content.
#pragma once
#include "talk/aimlparser.h"
#include "talk/variables.h"

#include <functional>

namespace chat {

using Texts = std::vector<std::wstring>;

inline constexpr wchar_t const* PARTLY_UNDERSTOOD = L"I understood only a part of that. ";

struct Conversation {
    // The answers to all that is understood of the text, joined, and none twice. A sentence isn't understood
    // if it has no category, an empty answer or no end.
    std::wstring answer(AIMLParser const&, std::wstring const& text);
    std::wstring remark(AIMLParser const&, std::wstring const& pattern); // unasked; empty: there is none

    std::function<std::wstring(std::wstring const& name, std::wstring const& sentence)> m_fact;
    std::function<std::wstring(std::wstring const& line)> m_command;
    std::function<std::wstring(Texts const& tried)> m_notUnderstood; // for a text without any answer
    std::function<bool(std::wstring const& sentence)> m_isQuestion = [](auto&) { return false; };
    // The question that a sentence stands for where it is said, before any pattern is tried; empty: none.
    std::function<std::wstring(std::wstring const& sentence)> m_meantHere = [](auto&) { return L""; };
    // The ways to read the sentences of a text: the first in which anything is understood holds.
    std::function<std::vector<Texts>(Texts const& sentences)> m_readings = [](Texts const& sentences) {
        return std::vector<Texts>{sentences};
    };
    // What a sentence consists of, if it isn't understood as a whole.
    std::function<Texts(std::wstring const& sentence)> m_clauses = [](auto&) { return Texts(); };

    Variables m_variables;
    std::deque<std::wstring> m_inputs, m_answers; // the latest first; each input is a sentence or clause
};

} // namespace chat
