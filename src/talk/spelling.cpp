#include "talk/spelling.h"

using std::wstring;

namespace chat {

namespace {

// In letters, the shortest word in which a slip is looked for.
constexpr size_t SWAPPED_OR_DOUBLED = 3, LEFT_OUT = 4, WRONG = 7;
constexpr size_t SHORTEST_PLURAL = 4, SHORTEST_STEM = 3, LONGEST_WORD = 16;

} // namespace

wstring singularOf(wstring const& word) {
    if (word.size() < SHORTEST_PLURAL || !word.ends_with(L's')) return word;
    bool const isLong = word.ends_with(L"xes") || word.ends_with(L"ches") || word.ends_with(L"shes");
    return word.substr(0, word.size() - (isLong ? 2 : 1)); // boxes, patches, pushes
}

wstring stemOf(wstring const& word) {
    for (wstring const ending : {L"ing", L"ed"})
        if (word.ends_with(ending) && word.size() >= SHORTEST_PLURAL + ending.size())
            return word.substr(0, word.size() - ending.size());
    return singularOf(word);
}

std::vector<wstring> otherSpellings(wstring const& word) {
    std::vector<wstring> all;
    size_t const size = word.size();
    if (size < SWAPPED_OR_DOUBLED || size > LONGEST_WORD) return all;
    for (std::wstring_view const ending : {L"ing", L"ed"}) {
        if (!word.ends_with(ending) || size < SHORTEST_STEM + ending.size()) continue;
        wstring const stem = word.substr(0, size - ending.size());
        all = {stem, stem + L'e', stem.substr(0, stem.size() - 1)}; // picking, making, putting
    }
    for (size_t i = 1; i < size; ++i) {
        wstring& other = all.emplace_back(word);
        if (word[i] == word[i - 1])
            other.erase(i, 1);
        else
            std::swap(other[i], other[i - 1]);
    }
    for (size_t i = 1; i <= size && size >= LEFT_OUT; ++i)
        for (wchar_t letter = L'a'; letter <= L'z'; ++letter)
            all.push_back(wstring(word).insert(i, 1, letter));
    for (size_t i = 1; i < size && size >= WRONG; ++i) {
        all.push_back(wstring(word).erase(i, 1));
        for (wchar_t letter = L'a'; letter <= L'z'; ++letter)
            all.push_back(wstring(word).replace(i, 1, 1, letter));
    }
    return all;
}

} // namespace chat
