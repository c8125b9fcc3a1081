#include "talk/words.h"

#include "base/text.h"
#include "base/textfile.h"
#include "talk/answer.h"

#include <QRegularExpression>

#include <algorithm>

namespace chat {

namespace {

using mylb::isDigit;

std::wstring keyOf(std::wstring_view typed) {
    std::wstring key;
    for (wchar_t const c : typed)
        if (QChar::isLetterOrNumber(uint(c)) || QChar::isMark(uint(c))) key += mylb::lowerCase(c);
    return key;
}

// A word ends at a blank or a comma. One that has no letter is left out, unless it is one of the signs.
Words split(std::wstring_view text, std::wstring_view signs = {}) {
    Words words;
    for (auto begin = text.begin(); begin != text.end();) {
        auto const end =
            std::find_if(begin, text.end(), [](wchar_t c) { return c == L',' || mylb::isSpace(c); });
        std::wstring typed(begin, end);
        mylb::trimRight(typed, L"?");
        bool const isSign = typed.size() == 1 && signs.find(typed[0]) != signs.npos;
        if (std::wstring key = isSign ? typed : keyOf(typed); !key.empty())
            words.push_back({std::move(key), typed});
        begin = end == text.end() ? end : end + 1;
    }
    return words;
}

// "moves", "moved" and "moving" are one word.
std::wstring stemOf(std::wstring const& word) {
    constexpr size_t SHORTEST = 3;
    std::wstring stem = word;
    for (std::wstring_view const ending : {L"ing", L"ed", L"s"})
        if (word.ends_with(ending) && !word.ends_with(L"ss") && word.size() >= SHORTEST + ending.size()) {
            stem.resize(word.size() - ending.size());
            break;
        }
    if (stem.size() > SHORTEST && stem.ends_with(L'e')) stem.pop_back();
    return stem;
}

std::wstring phraseOf(std::span<Word const> words) {
    std::wstring phrase;
    for (Word const& word : words) (phrase += word.key) += L' ';
    return phrase;
}

} // namespace

std::vector<std::wstring> sentencesOf(std::wstring_view text) {
    std::vector<std::wstring> sentences(1);
    for (size_t i = 0; i < text.size(); ++i) {
        bool const isInNumber = i > 0 && i + 1 < text.size() && isDigit(text[i - 1]) && isDigit(text[i + 1]);
        bool const isEnd = text[i] == L'!' || text[i] == L'?' || (text[i] == L'.' && !isInNumber);
        if (!isEnd || text[i] == L'?') sentences.back() += text[i];
        if (isEnd) sentences.emplace_back();
    }
    std::erase_if(sentences, [](std::wstring const& sentence) { return keyOf(sentence).empty(); });
    for (std::wstring& sentence : sentences) sentence = mylb::trim(sentence);
    return sentences;
}

bool isOrder(std::wstring const& sentence) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QRegularExpression const question(
        R"(\?$|^\W*((and|but|hello|hey|hi|now|oh|ok|please|so|sorry|wait|well)\b\W*)*)"
        R"((am|are|can|could|did|do (i|we|you)|does|has|have (i|you)|is|may|must|should|was|were|will|would|)"
        R"(how|what|when|where|which|who|whose|why)\b)",
        ANY_CASE),
        denialOrDoubt(R"(\b(not|never|don\W?t|if|might)\b)", ANY_CASE);
    QString const text = QString::fromStdWString(sentence);
    return !text.contains(question) && !text.contains(denialOrDoubt);
}

bool tells(WordCounts const& counts) {
    return std::ranges::any_of(counts, [](auto const& word) { return word.second == 1; });
}

Keys keysOf(Words const& words) {
    Keys keys;
    for (Word const& word : words) keys.push_back(word.key);
    return keys;
}

std::wstring typedOf(std::span<Word const> words) {
    std::wstring text;
    for (Word const& word : words) append(text, L" ", word.typed);
    return text;
}

// "what's > what is" is a substitution, "undo = take back, retract" a word with its synonyms, and a line
// without a sign holds words that tell little.
void MyWord::load(std::wstring const& path) {
    mylb::MyTextFile file;
    if (!file.open(path)) return;
    while (file.readLine()) {
        size_t const sign = file.m_line.find_first_of(L">=");
        if (sign == std::wstring::npos) {
            for (Word const& word : split(file.m_line)) m_idle.insert(stemOf(word.key));
            continue;
        }
        std::wstring const left = file.m_line.substr(0, sign), right = file.m_line.substr(sign + 1);
        bool const isSynonym = file.m_line[sign] == L'=';
        Replacement const replacement{split(isSynonym ? left : right), isSynonym};
        if (replacement.words.empty() || (isSynonym && replacement.words.size() != 1)) continue;
        for (std::wstring const& phrase : mylb::splitByWords(isSynonym ? right : left, L","))
            add(phrase, replacement);
    }
}

void MyWord::add(std::wstring_view phrase, Replacement const& replacement) {
    Words const words = split(phrase);
    m_replacements[phraseOf(words)] = replacement;
    m_longestPhrase = std::max(m_longestPhrase, words.size());
}

// From the left, the longest phrase first; what has been put in is not looked at again.
Words MyWord::replaced(Words words) const {
    Words out;
    for (std::span<Word> rest = words; !rest.empty();) {
        size_t length = std::min(m_longestPhrase, rest.size());
        auto found = m_replacements.end();
        while (length > 0 &&
               (found = m_replacements.find(phraseOf(rest.first(length)))) == m_replacements.end())
            --length;
        if (length == 0)
            out.push_back(std::move(rest.front()));
        else if (found->second.isSynonym)
            out.push_back({found->second.words.front().key, typedOf(rest.first(length))});
        else
            out.insert(out.end(), found->second.words.begin(), found->second.words.end());
        rest = rest.subspan(std::max<size_t>(length, 1));
    }
    return out;
}

// Twice, so that the words of a substitution find their synonyms.
Words MyWord::wordsOf(std::wstring_view sentence) const { return replaced(replaced(split(sentence))); }

Keys MyWord::patternOf(std::wstring_view pattern) const {
    return keysOf(replaced(replaced(split(pattern, L"*_"))));
}

WordCounts MyWord::countsOf(Keys const& sentence) const {
    constexpr double OF_IDLE_ONE = 0.15;
    WordCounts counts;
    for (std::wstring const& word : sentence)
        counts[stemOf(word)] = m_idle.contains(stemOf(word)) ? OF_IDLE_ONE : 1;
    return counts;
}

} // namespace chat
