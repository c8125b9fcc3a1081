#include "talk/meanings.h"

#include "base/text.h"

#include <QDataStream>
#include <QFile>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

using std::wstring;

namespace chat {

namespace {

constexpr size_t PART_OF_WORD = 4;
constexpr wchar_t const *BEGIN = L"^", *END = L"$";

// Whoever wants something is ill served with a kind word, so that has to be far likelier than all else.
constexpr double WEIGHT_OF_SMALL_TALK = 0.2;

// FNV-1a: the same on every machine.
uint32_t hashOf(wstring const& text) {
    uint32_t hash = 2166136261u;
    for (wchar_t const letter : text) hash = (hash ^ uint32_t(letter)) * 16777619u;
    return hash;
}

// "e5", "nxe5" and "12" are many words, and mean the same.
wstring kindOf(wstring const& word) {
    auto const digits = std::ranges::count_if(word, mylb::isDigit);
    return digits == 0                                    ? L""
           : digits == std::ssize(word)                   ? L"=number"
           : digits + 1 == std::ssize(word) && digits < 3 ? L"=cell"
                                                          : L"=move";
}

template<class Known>
Known const* find(std::vector<std::pair<uint32_t, Known>> const& known, uint32_t hash) {
    auto const found = std::ranges::lower_bound(known, hash, {}, &std::pair<uint32_t, Known>::first);
    return found != known.end() && found->first == hash ? &found->second : nullptr;
}

} // namespace

std::vector<uint32_t> featuresOf(Saying const& saying) {
    std::vector<uint32_t> features;
    auto const add = [&](wstring const& text) { features.push_back(hashOf(text)); };
    for (wstring const& place : saying.places) add(L'@' + place);
    wstring before = BEGIN, kindBefore, beforeThat;
    for (wstring const& word : saying.words) {
        add(word);
        add(before + L' ' + word);
        if (!beforeThat.empty()) add(beforeThat + L" * " + word);
        for (wstring const& place : saying.places) add(word + L'@' + place);
        wstring const whole = L'<' + word + L'>';
        for (size_t i = 0; i + PART_OF_WORD <= whole.size(); ++i) add(L'#' + whole.substr(i, PART_OF_WORD));
        wstring const kind = kindOf(word);
        if (!kind.empty()) add(kind);
        if (!kind.empty()) add(before + L' ' + kind);
        if (!kindBefore.empty()) add(kindBefore + L' ' + word);
        beforeThat = std::exchange(before, word);
        kindBefore = kind;
    }
    add(before + L' ' + END);
    std::ranges::sort(features);
    features.erase(std::unique(features.begin(), features.end()), features.end());
    return features;
}

uint32_t hashOf(Saying const& saying, wstring const& place) {
    wstring whole = place;
    for (wstring const& word : saying.words) whole += L' ' + word;
    return hashOf(whole);
}

Meaning Meanings::of(Saying const& saying) const {
    if (saying.words.empty()) return {};
    Texts places = saying.places;
    places.push_back(L"");
    for (wstring const& place : places)
        if (uint16_t const* const question = find(m_learned, hashOf(saying, place)))
            return {m_questions[*question].text, 1};

    std::vector<uint32_t> const features = featuresOf(saying);
    std::array<int, TRAITS> traits{};
    for (uint32_t const feature : features)
        if (Marks const* const marks = find(m_features, feature))
            for (size_t i = 0; i < TRAITS; ++i) traits[i] += (*marks)[i];
    for (int& trait : traits) trait = std::max(trait, 0);

    double const unit = MARK * MARK / std::sqrt(double(features.size()));
    double total = 0, most = 0;
    Question const* best = nullptr;
    for (Question const& question : m_questions) {
        if (!question.isAskedIn(saying.places)) continue;
        int const likeness = std::inner_product(traits.begin(), traits.end(), question.marks.begin(), 0);
        double likelihood = std::exp(likeness * unit);
        if (question.text == SMALL_TALK) likelihood *= WEIGHT_OF_SMALL_TALK;
        total += likelihood;
        if (likelihood <= most) continue;
        most = likelihood;
        best = &question;
    }
    return best ? Meaning{best->text, most / total} : Meaning();
}

bool Meanings::Question::isAskedIn(Texts const& places) const {
    return place.empty() || std::ranges::count(places, place) > 0;
}

wstring Meanings::called(wstring const& text, Texts const& places) const {
    auto const bare = [](wstring text) {
        mylb::trimRight(text, L"?!. ");
        return text;
    };
    auto const found = std::ranges::find_if(m_questions, [&](Question const& question) {
        return mylb::cmpi(bare(question.text), bare(text)) == 0 && question.isAskedIn(places);
    });
    return found == m_questions.end() ? wstring() : found->text;
}

// ----- the file

void Meanings::load(wstring const& path) {
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::ReadOnly)) return;
    QDataStream in(&file);
    auto const readMarks = [&in](Marks& marks) {
        in.readRawData(reinterpret_cast<char*>(marks.data()), TRAITS);
    };
    quint32 questions = 0, features = 0, sentences = 0;
    in >> questions >> features >> sentences;
    for (m_questions.resize(questions); Question & question : m_questions) {
        QString text, place;
        in >> text >> place;
        question.text = text.toStdWString();
        question.place = place.toStdWString();
        readMarks(question.marks);
    }
    m_features.resize(features);
    for (auto& [feature, marks] : m_features) {
        in >> feature;
        readMarks(marks);
    }
    m_learned.resize(sentences);
    for (auto& [sentence, question] : m_learned) in >> sentence >> question;
}

void Meanings::save(wstring const& path) const {
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::WriteOnly)) return;
    QDataStream out(&file);
    auto const writeMarks = [&out](Marks const& marks) {
        out.writeRawData(reinterpret_cast<char const*>(marks.data()), TRAITS);
    };
    out << quint32(m_questions.size()) << quint32(m_features.size()) << quint32(m_learned.size());
    for (Question const& question : m_questions) {
        out << QString::fromStdWString(question.text) << QString::fromStdWString(question.place);
        writeMarks(question.marks);
    }
    for (auto const& [feature, marks] : m_features) {
        out << quint32(feature);
        writeMarks(marks);
    }
    for (auto const& [sentence, question] : m_learned) out << quint32(sentence) << quint16(question);
}

} // namespace chat
