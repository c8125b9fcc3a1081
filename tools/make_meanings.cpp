// Learns what people mean: make_meanings tools/talk/*.txt resources/talk/meanings.bin
//
// The files hold sentences as people type them, below the question that they ask, and these below the place
// where they are typed: a game, "set-up", or a group of the menu New Game; "[]" fits everywhere. A question
// whose sentences all come from one place is asked only there. Those below "-" ask nothing that is known.
// A question with "!" is an order, of which a line may hold several, and one with "." a remark.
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
#include <numeric>
#include <random>
#include <span>

using std::wstring;

namespace {

constexpr int ROUNDS = 10;
constexpr float STEP = 0.3f, DECAY = 1e-4f, FIRST_SLOPE = 1e-3f, SMALLEST_ERROR = 1e-3f;
constexpr int RARE = 3; // a feature of fewer sentences teaches nothing
constexpr float SMALLEST_WEIGHT = 0.5f;
constexpr int TRIED = 10; // every tenth sentence, for the figures at the end

struct Sentence {
    chat::Saying saying;
    int question;
    std::vector<int> features;
};

class Teacher : Program {
public:
    Teacher() { m_words.load(L"resources/words.txt"); }

    void read(char const* path) {
        std::ifstream file(path);
        chat::Texts places;
        int question = -1;
        for (std::string text; std::getline(file, text);) {
            wstring const line = mylb::stdStringToUnicodeString(text);
            if (line.starts_with(L'['))
                places = goTo(line.substr(1, line.find(L']') - 1));
            else if (line.starts_with(L' '))
                m_sentences.push_back({chat::sayingOf(m_words, mylb::trim(line), places), question, {}});
            else if (!line.empty() && !line.starts_with(L'#'))
                question = numberOf(line == L"-" ? L"" : line);
        }
    }

    chat::Meanings learn(bool isTrial) {
        findFeatures();
        size_t const questions = m_questions.size();
        std::vector<float> weights(m_features.size() * questions), slopes(weights.size(), FIRST_SLOPE);
        std::vector<float> errors(questions);
        std::vector<size_t> order(m_sentences.size());
        std::iota(order.begin(), order.end(), 0);
        std::mt19937 random(1);
        for (int round = 0; round < ROUNDS; ++round) {
            for (size_t i = order.size(); i > 1; --i) std::swap(order[i - 1], order[random() % i]);
            for (size_t const i : order) {
                if (isTrial && i % TRIED == 0) continue;
                Sentence const& sentence = m_sentences[i];
                float const share = 1 / std::sqrt(float(sentence.features.size()));
                judge(sentence, weights, share, errors);
                errors[sentence.question] -= 1;
                for (int const feature : sentence.features) {
                    float* const weight = &weights[feature * questions];
                    float* const slope = &slopes[feature * questions];
                    for (size_t k = 0; k < questions; ++k) {
                        if (std::abs(errors[k]) < SMALLEST_ERROR) continue;
                        float const change = errors[k] * share + DECAY * weight[k];
                        slope[k] += change * change;
                        weight[k] -= STEP * change / std::sqrt(slope[k]);
                    }
                }
            }
        }
        return model(weights);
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
        if (found == m_questions.end()) m_questions.push_back({question, {}});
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

    void judge(Sentence const& sentence, std::vector<float> const& weights, float share,
               std::vector<float>& likelihoods) const {
        std::ranges::fill(likelihoods, 0);
        for (int const feature : sentence.features) {
            float const* const weight = &weights[feature * likelihoods.size()];
            for (size_t k = 0; k < likelihoods.size(); ++k) likelihoods[k] += weight[k];
        }
        float const most = std::ranges::max(likelihoods);
        for (float& likelihood : likelihoods) likelihood = std::exp((likelihood - most) * share);
        float const total = std::accumulate(likelihoods.begin(), likelihoods.end(), 0.f);
        for (float& likelihood : likelihoods) likelihood /= total;
    }

    chat::Meanings model(std::vector<float> const& weights) const {
        chat::Meanings model;
        model.m_questions = m_questions;
        for (size_t i = 0; i < m_questions.size(); ++i) model.m_questions[i].place = onlyPlaceOf(int(i));
        for (size_t feature = 0; feature < m_features.size(); ++feature)
            for (size_t k = 0; k < m_questions.size(); ++k) {
                float const weight = weights[feature * m_questions.size() + k];
                if (std::abs(weight) < SMALLEST_WEIGHT) continue;
                double const value = std::clamp(weight / chat::Meanings::WEIGHT_UNIT, -127., 127.);
                model.m_weights[m_features[feature]].push_back({uint16_t(k), int8_t(std::lround(value))});
            }
        return model;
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
    std::vector<uint32_t> m_features;
};

} // namespace

int main(int argc, char** argv) {
    if (argc < 3) return std::puts("make_meanings SENTENCES... MODEL"), 1;
    Teacher teacher;
    for (char const* const path : std::span(argv + 1, argv + argc - 1)) teacher.read(path);
    teacher.learn(false).save(mylb::stdStringToUnicodeString(argv[argc - 1]));
    teacher.tryOut(teacher.learn(true));
}
