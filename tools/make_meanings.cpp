// Learns what people mean: make_meanings tools/talk/*.txt resources/talk/meanings.bin
//
// The files hold sentences as people type them, below the question that they ask, and these below the place
// where they are typed: a game, "set-up", or a group of the menu New Game; "[]" fits everywhere. A question
// whose sentences all come from one place is asked only there. Those below "-" ask nothing that is known.
// A question with "!" is an order, of which a line may hold several, and one with "." a remark. Remarks below
// "~" are also made beside a question: "sorry to bother you, but how do I save?"
// The same files always give the same model. At the end it tells how it does with sentences that it hasn't
// seen.
#include "../bench/bareprogram.h"
#include "base/text.h"
#include "talk/gamenames.h"
#include "talk/meanings.h"
#include "talk/places.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <map>
#include <numeric>
#include <random>
#include <set>
#include <span>

using std::wstring;

namespace {

constexpr int ROUNDS = 20;
constexpr float STEP = 0.1f, DECAY = 1e-4f, FIRST_SLOPE = 1e-3f, SMALLEST_ERROR = 1e-3f;
constexpr float LEFT_OUT = 0.35f;  // of a sentence's features, each time others, lest a few decide all
constexpr float WITH_ASIDE = 0.4f; // of the sentences, each time others
constexpr float SOBERNESS = 0.6f;  // new sentences are less certain than learned ones
constexpr int RARE = 4;            // a feature of fewer sentences teaches nothing
constexpr int TRIED = 10;          // every tenth sentence, for the figures at the end

using Traits = std::array<float, chat::Meanings::TRAITS>;

float likenessOf(Traits const& a, Traits const& b) {
    constexpr size_t AT_ONCE = 8;
    std::array<float, AT_ONCE> sums{};
    for (size_t i = 0; i < a.size(); i += AT_ONCE)
        for (size_t k = 0; k < AT_ONCE; ++k) sums[k] += a[i + k] * b[i + k];
    return std::accumulate(sums.begin(), sums.end(), 0.f);
}

// The marks of a feature or a question while they are learned.
struct Marks {
    Traits values{}, slopes;

    Marks() { slopes.fill(FIRST_SLOPE); }

    // Against the errors; the more it was changed before, the less.
    void change(Traits const& errors, float step) {
        for (size_t i = 0; i < errors.size(); ++i) {
            float const error = errors[i] + DECAY * values[i];
            slopes[i] += error * error;
            values[i] -= step * error / std::sqrt(slopes[i]);
        }
    }
};

struct Sentence {
    chat::Saying saying;
    int question;
    bool isAside;
    std::vector<int> features;
};

class Teacher : Program {
public:
    Teacher() { m_words.load(L"resources/words.txt"); }

    void read(char const* path) {
        std::ifstream file(path);
        chat::Texts places;
        int question = -1;
        bool areAsides = false;
        for (std::string text; std::getline(file, text);) {
            wstring const line = mylb::stdStringToUnicodeString(text);
            if (line.starts_with(L'['))
                places = goTo(line.substr(1, line.find(L']') - 1));
            else if (line.starts_with(L' '))
                m_sentences.push_back(
                    {chat::sayingOf(m_words, m_words.withoutSlips(mylb::trim(line)), places),
                     question,
                     areAsides,
                     {}});
            else if (!line.empty() && !line.starts_with(L'#')) {
                areAsides = line.starts_with(L'~');
                question = numberOf(line == L"-" ? L"" : line.substr(areAsides));
            }
        }
    }

    chat::Meanings learn(bool isTrial) {
        findFeatures();
        m_random.seed(1);
        m_featureMarks.assign(m_features.size(), {});
        m_questionMarks.assign(m_questions.size(), {});
        for (Marks& marks : m_featureMarks)
            for (float& value : marks.values) value = (random() - random()) / 8;
        std::vector<size_t> order;
        for (size_t i = 0; i < m_sentences.size(); ++i)
            if (!isTrial || i % TRIED != 0) order.push_back(i);
        m_asides.clear();
        std::ranges::copy_if(order, std::back_inserter(m_asides),
                             [this](size_t i) { return m_sentences[i].isAside; });
        size_t const all = ROUNDS * order.size();
        for (size_t done = 0; done < all; ++done) {
            size_t const next = done % order.size();
            std::swap(order[next], order[next + m_random() % (order.size() - next)]);
            learn(m_sentences[order[next]], STEP * float(all - done) / float(all));
        }
        return model(order);
    }

    void tryOut(chat::Meanings const& model) const {
        for (double const certainty : {0.9, 0.8, 0.7, 0.6, 0.5, 0.4, 0.3, 0.2, 0.}) {
            int all = 0, told = 0, right = 0;
            for (size_t i = 0; i < m_sentences.size(); i += TRIED, ++all) {
                chat::Meaning const meaning = model.of(m_sentences[i].saying);
                if (meaning.certainty < certainty) continue;
                ++told;
                right += meaning.question == m_questions[m_sentences[i].question].text;
            }
            std::printf("certainty %.1f: %d %% of the sentences, %.1f %% of these as they were meant\n",
                        certainty, 100 * told / all, 100. * right / told);
        }
    }

private:
    chat::Texts goTo(wstring const& place) {
        BaseGame const* const game = base.getGameForName(place);
        return game && base.setGameForName(place) ? chat::placesOf(*game)
               : place.empty()                    ? chat::Texts()
                                                  : chat::Texts{place};
    }

    int numberOf(wstring const& question) {
        auto const found = std::ranges::find(m_questions, question, &chat::Meanings::Question::text);
        int const number = int(found - m_questions.begin());
        if (found == m_questions.end()) m_questions.push_back({question, {}, {}});
        return number;
    }

    void findFeatures() {
        if (!m_features.empty()) return;
        std::unordered_map<uint32_t, int> times, numbers;
        for (Sentence const& sentence : m_sentences)
            for (uint32_t const feature : chat::featuresOf(sentence.saying)) ++times[feature];
        for (Sentence& sentence : m_sentences)
            for (uint32_t const feature : chat::featuresOf(sentence.saying)) {
                if (times[feature] < RARE) continue;
                auto const [number, isNew] = numbers.try_emplace(feature, int(m_features.size()));
                if (isNew) m_features.push_back(feature);
                sentence.features.push_back(number->second);
            }
    }

    float random() { return float(m_random()) / float(std::mt19937::max()); }

    void learn(Sentence const& sentence, float step) {
        std::vector<int> features = sentence.features;
        if (!m_asides.empty() && random() < WITH_ASIDE) {
            std::vector<int> const& beside = m_sentences[m_asides[m_random() % m_asides.size()]].features;
            features.insert(features.end(), beside.begin(), beside.end());
            std::ranges::sort(features);
            features.erase(std::unique(features.begin(), features.end()), features.end());
        }
        std::erase_if(features, [this](int) { return random() < LEFT_OUT; });
        float const share = 1 / std::sqrt(float(std::max<size_t>(features.size(), 1)));
        Traits traits{};
        for (int const feature : features)
            for (size_t i = 0; i < traits.size(); ++i) traits[i] += m_featureMarks[feature].values[i] * share;
        for (float& trait : traits) trait = std::max(trait, 0.f);

        std::vector<float> errors = likelihoodsFor(traits);
        errors[sentence.question] -= 1;
        Traits traitErrors{};
        for (size_t k = 0; k < errors.size(); ++k) {
            if (std::abs(errors[k]) < SMALLEST_ERROR) continue;
            Marks& question = m_questionMarks[k];
            Traits questionErrors;
            for (size_t i = 0; i < traits.size(); ++i) {
                traitErrors[i] += errors[k] * question.values[i];
                questionErrors[i] = errors[k] * traits[i];
            }
            question.change(questionErrors, step);
        }
        for (size_t i = 0; i < traits.size(); ++i) traitErrors[i] *= traits[i] > 0 ? share : 0;
        for (int const feature : features) m_featureMarks[feature].change(traitErrors, step);
    }

    std::vector<float> likelihoodsFor(Traits const& traits) const {
        std::vector<float> likelihoods;
        for (Marks const& question : m_questionMarks)
            likelihoods.push_back(likenessOf(question.values, traits));
        float const most = std::ranges::max(likelihoods);
        for (float& likelihood : likelihoods) likelihood = std::exp(likelihood - most);
        float const total = std::accumulate(likelihoods.begin(), likelihoods.end(), 0.f);
        for (float& likelihood : likelihoods) likelihood /= total;
        return likelihoods;
    }

    chat::Meanings model(std::vector<size_t> const& learned) const {
        chat::Meanings model;
        model.m_questions = m_questions;
        for (size_t i = 0; i < m_questions.size(); ++i) {
            model.m_questions[i].place = onlyPlaceOf(int(i));
            model.m_questions[i].marks = rounded(m_questionMarks[i].values, SOBERNESS);
        }
        for (size_t i = 0; i < m_features.size(); ++i)
            model.m_features.emplace_back(m_features[i], rounded(m_featureMarks[i].values, 1));
        std::ranges::sort(model.m_features);
        model.m_learned = knownByHeart(learned);
        return model;
    }

    // But not what stands under two questions.
    std::vector<std::pair<uint32_t, uint16_t>> knownByHeart(std::vector<size_t> const& learned) const {
        std::map<uint32_t, std::set<int>> questions;
        for (size_t const i : learned) {
            chat::Saying const& saying = m_sentences[i].saying;
            wstring const place = saying.places.empty() ? L"" : saying.places.front();
            questions[hashOf(saying, place)].insert(m_sentences[i].question);
        }
        std::vector<std::pair<uint32_t, uint16_t>> known;
        for (auto const& [sentence, asked] : questions)
            if (asked.size() == 1) known.emplace_back(sentence, *asked.begin());
        return known;
    }

    static chat::Meanings::Marks rounded(Traits const& traits, float factor) {
        chat::Meanings::Marks marks;
        std::ranges::transform(traits, marks.begin(), [factor](float value) {
            return int8_t(std::lround(std::clamp(factor * value / chat::Meanings::MARK, -127.f, 127.f)));
        });
        return marks;
    }

    // The widest that all its sentences share, but puzzles have less in common than the games of a group.
    wstring onlyPlaceOf(int question) const {
        chat::Texts shared;
        bool isFirst = true;
        for (Sentence const& sentence : m_sentences) {
            if (sentence.question != question) continue;
            chat::Texts const& places = sentence.saying.places;
            if (std::exchange(isFirst, false)) shared = places;
            std::erase_if(shared, [&](auto& place) { return std::ranges::count(places, place) == 0; });
        }
        if (shared.empty()) return {};
        BaseGame const* const game = base.getGameForName(shared.front());
        return game && game->m_isPuzzle ? shared.front() : shared.back();
    }

    chat::MyWord m_words;
    std::vector<chat::Meanings::Question> m_questions;
    std::vector<Sentence> m_sentences;
    std::vector<size_t> m_asides;
    std::vector<uint32_t> m_features;
    std::vector<Marks> m_featureMarks, m_questionMarks;
    std::mt19937 m_random;
};

} // namespace

int main(int argc, char** argv) {
    if (argc < 3) return std::puts("make_meanings SENTENCES... MODEL"), 1;
    Teacher teacher;
    for (char const* const path : std::span(argv + 1, argv + argc - 1)) teacher.read(path);
    teacher.learn(false).save(mylb::stdStringToUnicodeString(argv[argc - 1]));
    teacher.tryOut(teacher.learn(true));
}
