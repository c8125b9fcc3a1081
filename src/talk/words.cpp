#include "talk/words.h"

#include "base/text.h"
#include "base/textfile.h"
#include "talk/answer.h"
#include "talk/spelling.h"

#include <QChar>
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

// "what's > what is" is a substitution, "undo = take back, retract" a word with its synonyms, "king ~ kind" a
// telling word and one that is near.
void MyWord::load(std::wstring const& path) {
    mylb::MyTextFile file;
    if (!file.open(path)) return;
    while (file.readLine()) {
        size_t const sign = file.m_line.find_first_of(L">=~");
        if (sign == std::wstring::npos) continue;
        std::wstring const left = file.m_line.substr(0, sign), right = file.m_line.substr(sign + 1);
        if (file.m_line[sign] == L'~') {
            for (Word const& word : split(left)) m_telling.insert(word.key);
            for (Word const& word : split(right)) m_nearTelling.insert(word.key);
            continue;
        }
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

std::wstring MyWord::withoutSlips(std::wstring const& text) const {
    // But "Conner" within a sentence is a name, and no corner, and so is "horst" in "my name is horst".
    static QRegularExpression const word(
        R"(\b(?<!name is |call me )(?!(?<=.)\p{Lu}\p{Ll})\p{L}{3,}\b(?!['\x{2019}]t\b))",
        QRegularExpression::UseUnicodePropertiesOption);
    QString const typed = QString::fromStdWString(text);
    QString mended;
    int end = 0;
    for (auto words = word.globalMatch(typed); words.hasNext();) {
        auto const found = words.next();
        std::wstring const key = found.captured().toLower().toStdWString(), spelled = withoutSlip(key);
        mended += typed.mid(end, found.capturedStart() - end);
        mended += spelled == key ? found.captured() : QString::fromStdWString(spelled);
        end = found.capturedEnd();
    }
    return (mended + typed.mid(end)).toStdWString();
}

// A word that begins with a telling one is its form: "checked", but not "checkk".
std::wstring MyWord::withoutSlip(std::wstring const& word) const {
    if (m_nearTelling.contains(word) || m_nearTelling.contains(singularOf(word)) ||
        std::ranges::any_of(m_telling, [&](auto const& telling) {
            return word.starts_with(telling) && word != telling + telling.back();
        }))
        return word;
    for (std::wstring const& typed : {singularOf(word), word}) {
        std::vector<std::wstring> meant;
        std::ranges::copy_if(m_telling, std::back_inserter(meant), [&typed](auto const& telling) {
            return telling[0] == typed[0] && isSlipOf(typed, telling);
        });
        if (meant.size() == 1) return meant[0] + word.substr(typed.size());
    }
    return word;
}

} // namespace chat
