#include "talk/wordings.h"

#include "base/text.h"
#include "base/textfile.h"
#include "talk/answer.h"
#include "talk/spelling.h"

#include <QRegularExpression>

#include <algorithm>
#include <bitset>
#include <span>

using std::wstring;

namespace chat {

namespace {

constexpr size_t BARE_TERM = 2;
constexpr size_t MOST_STRANGE_WORDS = 3, WORDS_PER_STRANGE_ONE = 4;

Keys partsOf(wstring const& text, wstring const& separators) {
    Keys parts = mylb::splitByWords(text, separators);
    std::erase(parts, L"");
    return parts;
}

std::pair<wstring, wstring> aroundSign(wstring const& text, wchar_t sign) {
    size_t const at = std::min(text.find(sign), text.size());
    return {mylb::trim(text.substr(0, at)), text.substr(std::min(at + 1, text.size()))};
}

} // namespace

class Wordings::Sentence {
public:
    void add(Keys const& forms) {
        for (wstring const& form : forms) m_places[form].set(m_size);
        ++m_size;
    }
    size_t size() const { return m_size; }

    Places find(Choice const& choice) const {
        Places found;
        for (Places const& phrase : phrasesOf(choice)) found |= phrase;
        return found;
    }

    // None, unless each of the choices is there, in words of its own.
    Places findAll(std::vector<Choice> const& choices) const {
        Places found;
        for (Choice const& choice : choices) {
            Places const further = find(choice);
            if (further.none()) return {};
            found |= further;
        }
        return areApart(choices, {}) ? found : Places();
    }

private:
    std::vector<Places> phrasesOf(Choice const& choice) const {
        std::vector<Places> found;
        for (Keys const& phrase : choice) {
            Places const begins = beginsOf(phrase);
            for (size_t at = 0; begins.any() && at < m_size; ++at)
                if (begins[at]) found.push_back(~(~Places() << phrase.size()) << at);
        }
        return found;
    }

    Places beginsOf(Keys const& phrase) const {
        Places begins = ~Places();
        for (size_t i = 0; i < phrase.size() && begins.any(); ++i) {
            auto const places = m_places.find(phrase[i]);
            begins &= places == m_places.end() ? Places() : places->second >> i;
        }
        return begins;
    }

    bool areApart(std::span<Choice const> choices, Places const& taken) const {
        return choices.empty() || std::ranges::any_of(phrasesOf(choices.front()), [&](Places const& phrase) {
                   return (phrase & taken).none() && areApart(choices.subspan(1), taken | phrase);
               });
    }

    std::unordered_map<wstring, Places> m_places; // where each word may stand, in any of its forms
    size_t m_size = 0;
};

// ----- the file

void Wordings::load(wstring const& path) {
    mylb::MyTextFile file;
    file.m_trim = false;
    file.m_commentChars = L"#";
    if (!file.open(path)) return;
    while (file.readLine()) readLine(file.m_line);
}

void Wordings::readLine(wstring const& line) {
    if (line.starts_with(L'$')) {
        auto const [name, words] = aroundSign(line, L'=');
        std::ranges::copy(readChoice(words), std::back_inserter(m_classes[name]));
    } else if (line.starts_with(L'[')) {
        m_section = line.substr(1, line.find(L']') - 1);
    } else if (!line.starts_with(L' ')) {
        auto const [question, allowed] = aroundSign(line, L'+');
        m_subjects.push_back({m_section, question, readChoice(allowed), {}, {}});
    } else {
        for (wstring const& text : partsOf(line, L";")) {
            auto const [needed, allowed] = aroundSign(text, L'+');
            if (needed.empty()) {
                std::ranges::copy(readChoice(allowed), std::back_inserter(m_subjects.back().allowed));
                continue;
            }
            Wording& wording = m_subjects.back().wordings.emplace_back(Wording{{}, readChoice(allowed)});
            for (wstring const& choice : partsOf(needed, L" ")) {
                wording.needed.push_back(readChoice(choice));
                std::ranges::copy(wording.needed.back(), std::back_inserter(m_subjects.back().vocabulary));
            }
        }
    }
}

Wordings::Choice Wordings::readChoice(wstring const& text) {
    Choice choice;
    for (wstring phrase : partsOf(text, L" |")) {
        if (phrase.starts_with(L'$')) {
            std::ranges::copy(m_classes.at(phrase), std::back_inserter(choice));
            continue;
        }
        std::ranges::replace(phrase, L'_', L' ');
        choice.push_back(m_words.patternOf(phrase));
        m_vocabulary.insert(choice.back().begin(), choice.back().end());
    }
    return choice;
}

void Wordings::learn(wstring const& name) {
    for (wstring const& word : m_words.patternOf(name)) m_vocabulary.insert(word);
}

std::vector<wstring> Wordings::questions() const {
    std::vector<wstring> all;
    for (Subject const& subject : m_subjects) all.push_back(subject.question);
    return all;
}

// ----- a sentence

bool Wordings::knows(wstring const& word) const {
    auto const isListed = [this](wstring const& form) {
        return m_vocabulary.contains(form) || m_words.replaces(form);
    };
    return isListed(word) || isListed(singularOf(word));
}

wstring const& Wordings::mended(wstring const& word) const {
    auto const [found, isNew] = m_mended.try_emplace(word, word);
    if (!isNew || m_vocabulary.contains(word)) return found->second;
    if (knows(word)) { // for its synonym
        if (m_words.replaces(singularOf(word))) found->second = singularOf(word);
        return found->second;
    }
    for (wstring const& other : otherSpellings(word))
        if (knows(other)) return found->second = other;
    return found->second;
}

wstring Wordings::respelt(wstring const& sentence) const {
    static QRegularExpression const joint(R"([-/](?=\pL\pL))"); // "two-player", but not "e2-e4"
    Keys const words =
        keysOf(m_words.wordsOf(QString::fromStdWString(sentence).replace(joint, " ").toStdWString()));
    if (words.size() > MAX_WORDS) return sentence;
    wstring text;
    for (wstring const& word : words) append(text, L" ", mended(word));
    return text;
}

// What a word of a sentence may stand for in a wording.
Keys Wordings::formsOf(wstring const& word) const {
    static QRegularExpression const number(R"(^\d+(x\d+|s)?$)"), move(R"(^[a-z]{1,3}\d+([a-z]{1,2}\d+)?$)");
    QString const text = QString::fromStdWString(word);
    if (text.contains(number)) return {word, L"anynumber"};
    if (text.contains(move)) return {word, L"anymove"};
    if (!knows(word)) return {word, L"anyword"};
    if (std::ranges::count(m_classes.at(L"$itself"), Keys{word}) > 0) return {word};
    return {word, singularOf(word)};
}

Wordings::Sentence Wordings::read(Keys const& words) const {
    Sentence sentence;
    if (words.size() > MAX_WORDS) return sentence;
    for (wstring const& word : words) sentence.add(formsOf(word));
    return sentence;
}

size_t Wordings::beginOf(Sentence const& sentence) const {
    Places const courtesies = sentence.find(m_classes.at(L"$courteous"));
    size_t begin = 0;
    while (begin < sentence.size() && courtesies[begin]) ++begin;
    return begin;
}

bool Wordings::isQuestion(Sentence const& sentence) const {
    size_t const begin = beginOf(sentence);
    return begin < sentence.size() && sentence.find(m_classes.at(L"$inverted"))[begin];
}

// "Could you undo that?" An order answers it with how it is done.
bool Wordings::isRequest(Sentence const& sentence) const {
    size_t const begin = beginOf(sentence);
    return begin < sentence.size() && sentence.find(m_classes.at(L"$requesting"))[begin];
}

bool Wordings::isQuestion(Keys const& sentence) const { return isQuestion(read(sentence)); }

Wordings::Beginning Wordings::beginning(Keys const& sentence) const {
    Sentence const words = read(sentence);
    size_t const begin = beginOf(words);
    if (begin == words.size()) return {};
    return {words.find(m_classes.at(L"$telling"))[begin], words.find(m_classes.at(L"$wanting"))[begin]};
}

bool Wordings::isLimited(Keys const& sentence) const {
    return read(sentence).find(m_classes.at(L"$limiting")).any();
}

bool Wordings::isPointless(Keys const& sentence) const {
    Sentence const words = read(sentence);
    return words.find(m_classes.at(L"$pointless")).count() == words.size();
}

Wordings::Places Wordings::idleIn(Sentence const& sentence) const {
    Places idle = sentence.find(m_classes.at(L"$idle"));
    Places const unknown = sentence.find({{L"anyword"}}), begins = sentence.find(m_classes.at(L"$aside"));
    bool isAside = false;
    for (size_t i = 0; i < sentence.size(); ++i) {
        isAside = begins[i] || (isAside && (idle[i] || unknown[i]));
        if (isAside && unknown[i]) idle.set(i);
    }
    return idle;
}

// The wording that needs most of the words; of equal ones the first. Without a number of strange words it
// must fit exactly.
wstring Wordings::bestFit(Sentence const& sentence, wstring const& section,
                          std::optional<size_t> strangeWords) const {
    Places idle = idleIn(sentence), vague;
    if (strangeWords) {
        idle |= sentence.find(m_classes.at(L"$opening"));
        vague = sentence.find(m_classes.at(L"$vague"));
    }
    bool const isAsked = isQuestion(sentence) && !isRequest(sentence);
    wstring best;
    size_t mostNeeded = 0;
    for (Subject const& subject : m_subjects) {
        if (subject.section != section || (isAsked && subject.question.ends_with(L'!'))) continue;
        for (Wording const& wording : subject.wordings) {
            Places const needed = sentence.findAll(wording.needed);
            if (needed.count() <= mostNeeded || (needed & ~vague).none()) continue;
            Places known = needed | idle | sentence.find(subject.allowed) | sentence.find(wording.allowed);
            if (strangeWords) known |= sentence.find(subject.vocabulary);
            if (known.count() + strangeWords.value_or(0) < sentence.size()) continue;
            best = subject.question;
            mostNeeded = needed.count();
        }
    }
    return best;
}

wstring Wordings::meant(Keys const& sentence, wstring const& section) const {
    wstring const question = bestFit(read(sentence), section);
    if (!question.empty() || sentence.size() > BARE_TERM) return question;
    Keys asked{L"explain"}; // "En passant?"
    asked.insert(asked.end(), sentence.begin(), sentence.end());
    return bestFit(read(asked), section);
}

Wordings::Near Wordings::nearest(Keys const& sentence, wstring const& section) const {
    Sentence const words = read(sentence);
    if (words.find(m_classes.at(L"$denying")).any()) return {};
    size_t const most = std::min(MOST_STRANGE_WORDS, words.size() / WORDS_PER_STRANGE_ONE);
    for (size_t strange = 0; strange <= most; ++strange)
        if (wstring const question = bestFit(words, section, strange); !question.empty())
            return {question, strange > 0};
    return {};
}

Wordings::Telling Wordings::tellingWords(Keys const& sentence) const {
    Sentence const words = read(sentence);
    Places const asking = words.find(m_classes.at(L"$asking"));
    Places const empty = asking | words.find(m_classes.at(L"$idle")) | words.find(m_classes.at(L"$game"));
    Places const vague = words.find(m_classes.at(L"$vague"));
    Telling telling;
    for (size_t i = 0; i < words.size() && asking.any(); ++i)
        if (!empty[i]) (vague[i] ? telling.vague : telling.words).push_back(sentence[i]);
    return telling;
}

} // namespace chat
