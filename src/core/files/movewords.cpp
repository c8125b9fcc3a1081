#include "core/files/movewords.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>

namespace nuvik {

namespace {

constexpr std::wstring_view DOTS = L".…";

using mylb::isDigit;

size_t leadingDigits(std::wstring_view word) {
    return std::ranges::find_if_not(word, isDigit) - word.begin();
}

// Every move but castling and a pass names a cell by a number; the rest are remarks such as "Resigns".
bool isMove(std::wstring_view word) {
    return std::ranges::any_of(word, isDigit) || word == L"--" || mylb::cmpi(word.substr(0, 3), L"o-o") == 0;
}

std::wstring withoutMarks(std::wstring_view word) {
    std::wstring move(word.substr(0, word.find_last_not_of(L"!?") + 1));
    for (std::wstring_view const enPassant : {L"e.p.", L"ep"})
        if (size_t const at = move.find(enPassant, 1); at != move.npos && isDigit(move[at - 1]))
            move.erase(at, enPassant.size());
    return move;
}

} // namespace

void MoveWords::add(std::wstring_view word) {
    size_t const digits = leadingDigits(word);
    if (digits < word.size() && DOTS.find(word[digits]) != DOTS.npos) {
        if (digits) m_lastNumber = mylb::toInt(word);
        m_hasDots = m_hasDots || digits;
        word.remove_prefix(std::min(word.find_first_not_of(DOTS, digits), word.size()));
    } else if (completes(word)) {
        m_words.back().text += withoutMarks(word);
        return;
    } else if (digits == word.size()) {
        int const step = mylb::toInt(word) - m_lastNumber;
        bool const fits = step == 0 || step == 1;
        if (fits) m_lastNumber += step;
        m_words.push_back({std::wstring(word), true, fits});
        return;
    }
    if (isMove(word)) m_words.push_back({withoutMarks(word), false, false});
}

// "1- 7": squares of one digit may be filled up with a blank.
bool MoveWords::completes(std::wstring_view word) const {
    if (m_words.empty() || !isDigit(word.front())) return false;
    std::wstring const& half = m_words.back().text;
    return isDigit(half.front()) && std::wstring_view(L"-x:").find(half.back()) != std::wstring_view::npos;
}

void MoveWords::addComment(std::wstring const& text) { m_comments.emplace_back(m_words.size(), text); }

int MoveWords::writeTo(GameInfo& game) const {
    bool const hasOtherMoves = !std::ranges::all_of(m_words, &Word::isNumber);
    int count = 0;
    auto comment = m_comments.begin();
    for (size_t i = 0; i <= m_words.size(); ++i) {
        for (; comment != m_comments.end() && comment->first == i; ++comment) {
            std::wstring& text = game.m_moveComments[std::max(count - 1, 0)];
            text += text.empty() ? comment->second : L' ' + comment->second;
        }
        if (i == m_words.size()) break;
        Word const& word = m_words[i];
        if (word.isNumber && hasOtherMoves && (word.fitsAsNumber || !m_hasDots)) continue;
        if (count++) game.m_moves += L',';
        game.m_moves += word.text;
    }
    return count;
}

void MoveWords::clear() { *this = {}; }

} // namespace nuvik
