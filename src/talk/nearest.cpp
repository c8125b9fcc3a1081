#include "talk/nearest.h"

#include <algorithm>
#include <cmath>

using std::wstring;

namespace chat {

namespace {

constexpr size_t SHORTEST_WITH_SLIP = 6;

// One letter is wrong, missing or too many, or two are swapped.
bool isSlipOf(wstring const& typed, wstring const& word) {
    auto const [a, b] = std::ranges::mismatch(typed, word);
    std::wstring_view const rest(a, typed.end()), wanted(b, word.end());
    auto const after = [](std::wstring_view text, size_t letters) {
        return text.size() >= letters ? text.substr(letters) : L"?";
    };
    bool const isSwapped = rest.size() > 1 && wanted.size() > 1 && rest[0] == wanted[1] &&
                           rest[1] == wanted[0] && after(rest, 2) == after(wanted, 2);
    return isSwapped || after(rest, 1) == wanted || rest == after(wanted, 1) ||
           after(rest, 1) == after(wanted, 1);
}

} // namespace

void NearestText::add(WordCounts const& words) {
    for (auto const& [word, count] : words) m_texts[word].push_back(m_size);
    ++m_size;
}

std::vector<int> const* NearestText::textsWith(wstring const& word) const {
    auto found = m_texts.find(word);
    if (found == m_texts.end() && word.size() >= SHORTEST_WITH_SLIP)
        found = std::ranges::find_if(m_texts, [&](auto const& known) { return isSlipOf(word, known.first); });
    return found == m_texts.end() ? nullptr : &found->second;
}

NearestText::Found NearestText::find(WordCounts const& sentence,
                                     std::function<double(int)> const& weight) const {
    std::vector<double> told(m_size);
    double total = 0;
    for (auto const& [word, count] : sentence) {
        std::vector<int> const* const texts = textsWith(word);
        if (!texts && count < 1) continue;
        double const value = count * std::log((m_size + 1.0) / (texts ? double(texts->size()) : 1.0));
        total += value;
        if (texts)
            for (int const text : *texts) told[text] += value;
    }
    Found best;
    for (int text = 0; text < m_size && total > 0; ++text) {
        double const share = told[text] / total * weight(text);
        if (share == best.share) best.isOnly = false;
        if (share > best.share) best = {text, share};
    }
    return best;
}

} // namespace chat
