#include "talk/spelling.h"

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t SHORTEST_PLURAL = 4;

} // namespace

wstring singularOf(wstring const& word) {
    if (word.size() < SHORTEST_PLURAL || !word.ends_with(L's')) return word;
    bool const isLong = word.ends_with(L"xes") || word.ends_with(L"ches") || word.ends_with(L"shes");
    return word.substr(0, word.size() - (isLong ? 2 : 1)); // boxes, patches, pushes
}

bool isSlipOf(wstring const& typed, wstring const& word) {
    if (typed == word) return false;
    auto const [a, b] = std::ranges::mismatch(typed, word);
    wstring const restTyped(a, typed.end()), rest(b, word.end());
    auto const after = [](wstring const& text, size_t letters) {
        return text.size() >= letters ? text.substr(letters) : L"?";
    };
    bool const isSwapped = rest.size() > 1 && restTyped.size() > 1 && rest[0] == restTyped[1] &&
                           rest[1] == restTyped[0] && after(rest, 2) == after(restTyped, 2);
    return isSwapped || after(restTyped, 1) == rest || restTyped == after(rest, 1) ||
           after(restTyped, 1) == after(rest, 1);
}

} // namespace chat
