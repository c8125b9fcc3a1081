#include "talk/meanings.h"

#include "base/text.h"

#include <QDataStream>
#include <QFile>

#include <algorithm>
#include <cmath>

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

} // namespace

std::vector<uint32_t> featuresOf(Saying const& saying) {
    std::vector<uint32_t> features;
    auto const add = [&](wstring const& text) { features.push_back(hashOf(text)); };
    for (wstring const& place : saying.places) add(L'@' + place);
    wstring before = BEGIN, kindBefore;
    for (wstring const& word : saying.words) {
        add(word);
        add(before + L' ' + word);
        for (wstring const& place : saying.places) add(word + L'@' + place);
        wstring const whole = L'<' + word + L'>';
        for (size_t i = 0; i + PART_OF_WORD <= whole.size(); ++i) add(L'#' + whole.substr(i, PART_OF_WORD));
        wstring const kind = kindOf(word);
        if (!kind.empty()) add(kind);
        if (!kind.empty()) add(before + L' ' + kind);
        if (!kindBefore.empty()) add(kindBefore + L' ' + word);
        before = word;
        kindBefore = kind;
    }
    add(before + L' ' + END);
    std::ranges::sort(features);
    features.erase(std::unique(features.begin(), features.end()), features.end());
    return features;
}

Meaning Meanings::of(Saying const& saying) const {
    if (saying.words.empty()) return {};
    std::vector<uint32_t> const features = featuresOf(saying);
    std::vector<double> sums(m_questions.size());
    for (uint32_t const feature : features)
        if (auto const weights = m_weights.find(feature); weights != m_weights.end())
            for (auto const [question, value] : weights->second) sums[question] += value;

    double const unit = WEIGHT_UNIT / std::sqrt(double(features.size()));
    double total = 0, most = 0;
    Question const* best = nullptr;
    for (size_t i = 0; i < sums.size(); ++i) {
        Question const& question = m_questions[i];
        if (!question.isAskedIn(saying.places)) continue;
        double likelihood = std::exp(sums[i] * unit);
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
    quint32 questions = 0, features = 0;
    in >> questions;
    for (m_questions.resize(questions); Question & question : m_questions) {
        QString text, place;
        in >> text >> place;
        question = {text.toStdWString(), place.toStdWString()};
    }
    in >> features;
    m_weights.reserve(features);
    for (quint32 i = 0; i < features; ++i) {
        quint32 feature = 0;
        quint16 count = 0;
        in >> feature >> count;
        std::vector<Weight>& weights = m_weights[feature];
        for (weights.resize(count); auto& [question, value] : weights) {
            quint16 index = 0;
            qint8 number = 0;
            in >> index >> number;
            question = index;
            value = number;
        }
    }
}

void Meanings::save(wstring const& path) const {
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::WriteOnly)) return;
    QDataStream out(&file);
    out << quint32(m_questions.size());
    for (auto const& [text, place] : m_questions)
        out << QString::fromStdWString(text) << QString::fromStdWString(place);
    std::vector<uint32_t> features; // in order, so that equal models are equal files
    for (auto const& [feature, weights] : m_weights) features.push_back(feature);
    std::ranges::sort(features);
    out << quint32(features.size());
    for (uint32_t const feature : features) {
        std::vector<Weight> const& weights = m_weights.at(feature);
        out << quint32(feature) << quint16(weights.size());
        for (auto const [question, value] : weights) out << quint16(question) << qint8(value);
    }
}

} // namespace chat
