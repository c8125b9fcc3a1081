#include "talk/phrasing.h"

#include "base/text.h"
#include "talk/answer.h"

#include <map>

using std::wstring;

namespace chat {

namespace {

using Exchange = std::map<wstring, wstring>;

Exchange const I_AND_YOU{{L"i", L"you"},           {L"me", L"you"},          {L"my", L"your"},
                         {L"mine", L"yours"},      {L"myself", L"yourself"}, {L"am", L"are"},
                         {L"you", L"I"},           {L"your", L"my"},         {L"yours", L"mine"},
                         {L"yourself", L"myself"}, {L"are", L"am"}};
Exchange const I_AND_THEY{{L"i", L"he or she"}, {L"me", L"him or her"}, {L"my", L"his or her"},
                          {L"am", L"is"},       {L"he", L"I"},          {L"she", L"I"},
                          {L"him", L"me"},      {L"her", L"me"},        {L"his", L"my"}};
Exchange const HE_AND_SHE{{L"he", L"she"},          {L"she", L"he"},         {L"him", L"her"},
                          {L"his", L"her"},         {L"her", L"him"},        {L"hers", L"his"},
                          {L"himself", L"herself"}, {L"herself", L"himself"}};

template<class Change>
wstring wordByWord(wstring const& text, Change change) {
    wstring out;
    for (wstring const& word : mylb::splitByWords(text, L" ")) append(out, L" ", change(word));
    return out;
}

wstring exchanged(wstring const& text, Exchange const& exchange) {
    return wordByWord(text, [&](wstring const& word) {
        auto const found = exchange.find(mylb::lowerCase(word));
        return found == exchange.end() ? word : found->second;
    });
}

wstring withCapital(wstring const& text) {
    return text.empty() ? text : mylb::upperCase(text.substr(0, 1)) + text.substr(1);
}

} // namespace

Rephrasing findRephrasing(wstring const& element) {
    static std::map<wstring, Rephrasing> const all{
        {L"uppercase", [](wstring const& text) { return mylb::upperCase(text); }},
        {L"lowercase", [](wstring const& text) { return mylb::lowerCase(text); }},
        {L"formal", [](wstring const& text) { return wordByWord(mylb::lowerCase(text), withCapital); }},
        {L"sentence", withCapital},
        {L"person", [](wstring const& text) { return exchanged(text, I_AND_YOU); }},
        {L"person2", [](wstring const& text) { return exchanged(text, I_AND_THEY); }},
        {L"gender", [](wstring const& text) { return exchanged(text, HE_AND_SHE); }}};
    auto const found = all.find(element);
    return found == all.end() ? nullptr : found->second;
}

wstring withSingleBlanks(wstring const& text) {
    wstring out;
    bool isBlankDue = false;
    for (wchar_t const c : text) {
        bool const isBlank = c != NEW_LINE && mylb::isSpace(c);
        if (!isBlank && isBlankDue && c != NEW_LINE && !out.empty() && out.back() != NEW_LINE) out += L' ';
        if (!isBlank) out += c;
        isBlankDue = isBlank;
    }
    return out;
}

} // namespace chat
