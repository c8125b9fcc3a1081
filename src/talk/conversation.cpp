#include "talk/conversation.h"

#include "base/applbase.h"
#include "base/date.h"
#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"
#include "talk/answer.h"
#include "talk/phrasing.h"

#include <algorithm>
#include <array>
#include <set>

using mylb::XmlElement;
using std::wstring;

namespace chat {

namespace {

constexpr size_t MAX_SENTENCES = 12, MAX_WORDS = 300, MAX_TEXT = 20'000, REMEMBERED = 20;
constexpr int MAX_DEPTH = 32, MAX_LOOK_UPS = 200;
constexpr double CERTAIN = 0.8, LIKELY = 0.4; // shares from which a category is an answer, or a guess

struct NoAnswer {};
struct Done {
    wstring result; // of a command
};

enum Part { part_INPUT, part_THAT, part_TOPIC, parts_TOTAL };

// The category that is being filled in.
struct Frame {
    std::array<std::vector<wstring>, parts_TOTAL> stars;
    bool mayCommand = true;
    int depth = 0;
};

// Counted from 1; empty: there is no such one.
template<class Texts>
wstring nth(Texts const& texts, int index) {
    return index >= 1 && index <= int(texts.size()) ? texts[index - 1] : wstring();
}

// Of index="2,1".
int indexOf(XmlElement const& element, size_t place = 0) {
    std::vector<wstring> const numbers = mylb::splitByWords(element.attribute(L"index"), L",");
    return place < numbers.size() && !numbers[place].empty() ? mylb::toInt(mylb::trim(numbers[place])) : 1;
}

wstring needed(wstring const& text) {
    if (text.empty()) throw NoAnswer();
    return text;
}

// "I lost one" speaks of "Restart!", but only who says all that the pattern tells wants it done.
bool isOrdered(Category const& category, WordCounts const& said, MyWord const& words) {
    return std::ranges::all_of(words.countsOf(words.patternOf(category.question)), [&](auto const& word) {
        return word.second < 1 || said.contains(word.first);
    });
}

void remember(std::deque<wstring>& texts, wstring const& text) {
    texts.push_front(text);
    if (texts.size() > REMEMBERED) texts.pop_back();
}

// The making of the answer to one sentence.
class Reply {
public:
    Reply(AIMLParser const& parser, Conversation& conversation, bool mayAct)
        : m_parser(parser)
        , m_conversation(conversation)
        , m_mayAct(mayAct) {}

    wstring to(wstring const& sentence) {
        return finished([&] { return lookUp(sentence, {}); });
    }
    wstring from(Category const& category) {
        return finished([&] { return content(category.answer, {{}, category.isEmbedded}); });
    }

private:
    template<class Make>
    static wstring finished(Make make) {
        try {
            return withSingleBlanks(make());
        } catch (NoAnswer const&) {
            return {};
        } catch (Done const& done) {
            return done.result;
        }
    }

    wstring lookUp(wstring const& sentence, Frame const& caller);
    wstring content(XmlElement const&, Frame const&);
    wstring evaluate(XmlElement const&, Frame const&);
    wstring recall(XmlElement const&, Frame const&) const;
    wstring oneAtRandom(XmlElement const&, Frame const&);
    wstring condition(XmlElement const&, Frame const&);
    void command(XmlElement const&, Frame const&);
    bool holds(wstring const& variable, wstring const& pattern) const;
    wstring said(int answersBack, int sentencesBack) const;

    AIMLParser const& m_parser;
    Conversation& m_conversation;
    bool const m_mayAct;
    int m_lookUps = 0;
};

wstring Reply::said(int answersBack, int sentencesBack) const {
    std::vector<wstring> sentences = sentencesOf(nth(m_conversation.m_answers, answersBack));
    std::ranges::reverse(sentences);
    return nth(sentences, sentencesBack);
}

wstring Reply::lookUp(wstring const& sentence, Frame const& caller) {
    if (caller.depth > MAX_DEPTH || ++m_lookUps > MAX_LOOK_UPS) throw NoAnswer();
    std::array<wstring, parts_TOTAL> const texts{sentence, said(1, 1),
                                                 m_conversation.m_variables.get(L"topic")};
    Words path;
    std::vector<int> partAt;
    for (int part = 0; part < parts_TOTAL; ++part) {
        Words words = m_parser.words().wordsOf(texts[part]);
        if (words.size() > MAX_WORDS && part == part_INPUT) throw NoAnswer();
        words.resize(std::clamp<size_t>(words.size(), 1, MAX_WORDS)); // an empty part counts as one word
        if (part != part_INPUT) path.push_back({PathTree::MARK, {}});
        path.insert(path.end(), words.begin(), words.end());
        partAt.resize(path.size(), part);
    }
    std::optional<PathTree::Match> const match = m_parser.tree().match(keysOf(path));
    if (!match) return {};

    Category const& category = m_parser.category(match->value);
    Frame frame{{}, caller.mayCommand && category.isEmbedded, caller.depth + 1};
    for (auto const [begin, end] : match->wildcards)
        frame.stars[partAt[begin]].push_back(typedOf(std::span(path).subspan(begin, end - begin)));
    return withSingleBlanks(content(category.answer, frame));
}

wstring Reply::content(XmlElement const& element, Frame const& frame) {
    wstring text;
    for (XmlElement const& child : element.children) {
        text += evaluate(child, frame);
        if (text.size() > MAX_TEXT) throw NoAnswer();
    }
    return text;
}

wstring Reply::evaluate(XmlElement const& element, Frame const& frame) {
    static std::set<wstring> const RECALLED{L"star",  L"thatstar", L"topicstar", L"get",     L"bot", L"that",
                                            L"input", L"date",     L"size",      L"version", L"id"};
    static std::set<wstring> const IGNORED{L"system", L"javascript", L"learn", L"gossip"};
    wstring const& name = element.name;
    if (name.empty()) return element.text;
    if (IGNORED.contains(name)) return {};
    if (RECALLED.contains(name)) return recall(element, frame);
    if (name == L"random") return oneAtRandom(element, frame);
    if (name == L"condition") return condition(element, frame);
    if (name == L"command") return command(element, frame), L"";
    if (name == L"br") return {NEW_LINE};

    wstring const star = nth(frame.stars[part_INPUT], 1);
    wstring const text = content(element, frame);
    if (name == L"sr") return lookUp(star, frame);
    if (name == L"srai") return lookUp(text, frame);
    if (name == L"think") return {};
    if (name == L"passage") return needed(m_conversation.m_passage(text, nth(m_conversation.m_inputs, 1)));
    if (name == L"set") m_conversation.m_variables.set(element.attribute(L"name"), withSingleBlanks(text));
    if (Rephrasing const rephrase = findRephrasing(name))
        return rephrase(element.children.empty() ? star : withSingleBlanks(text));
    return text; // also of HTML and of misspelt elements
}

// The elements without content.
wstring Reply::recall(XmlElement const& element, Frame const& frame) const {
    wstring const& name = element.name;
    if (name == L"star") return nth(frame.stars[part_INPUT], indexOf(element));
    if (name == L"thatstar") return nth(frame.stars[part_THAT], indexOf(element));
    if (name == L"topicstar") return nth(frame.stars[part_TOPIC], indexOf(element));
    if (name == L"get") return m_conversation.m_variables.get(element.attribute(L"name"));
    if (name == L"bot") {
        wstring const fact =
            m_conversation.m_fact(element.attribute(L"name"), nth(m_conversation.m_inputs, 1));
        return frame.mayCommand ? fact : needed(fact); // "I am  years old."
    }
    if (name == L"that") return said(indexOf(element), indexOf(element, 1));
    if (name == L"input") return nth(m_conversation.m_inputs, indexOf(element));
    if (name == L"size") return mylb::intToText(m_parser.tree().size());
    if (name == L"version") return mylb::MyApplBase::_current->getVersion();
    if (name == L"id") return L"player";
    mylb::MyDate today;
    today.now();
    return today.toString();
}

wstring Reply::oneAtRandom(XmlElement const& element, Frame const& frame) {
    std::vector<XmlElement const*> items;
    for (XmlElement const& item : element.children)
        if (item.name == L"li") items.push_back(&item);
    return items.empty() ? wstring() : content(*items[mylb::getMyRandValue(int(items.size()))], frame);
}

bool Reply::holds(wstring const& variable, wstring const& pattern) const {
    Words words = m_parser.words().wordsOf(m_conversation.m_variables.get(variable));
    words.resize(std::min(words.size(), MAX_WORDS));
    PathTree tree;
    tree.add(m_parser.words().patternOf(pattern), 0);
    return tree.match(keysOf(words)).has_value();
}

wstring Reply::condition(XmlElement const& element, Frame const& frame) {
    auto const hasValue = [](XmlElement const& test) {
        return std::ranges::any_of(test.attributes, [](auto const& a) { return a.first == L"value"; });
    };
    wstring const& variable = element.attribute(L"name");
    if (hasValue(element))
        return holds(variable, element.attribute(L"value")) ? content(element, frame) : L"";
    for (XmlElement const& item : element.children) {
        if (item.name != L"li") continue;
        wstring const& own = item.attribute(L"name");
        if (!hasValue(item) || holds(own.empty() ? variable : own, item.attribute(L"value")))
            return content(item, frame);
    }
    return {};
}

void Reply::command(XmlElement const& element, Frame const& frame) {
    bool const isHarmless = !element.attribute(L"asked").empty();
    if (!frame.mayCommand || !(m_mayAct || isHarmless)) return;
    wstring const line = mylb::trim(content(element, frame));
    if (line.starts_with(L'.')) return;
    if (wstring const result = m_conversation.m_command(line); !result.empty()) throw Done{result};
}

} // namespace

// What a pattern says, or else what is near to it. A line that also asks something changes nothing.
wstring Conversation::answer(AIMLParser const& parser, wstring const& text, wstring const& place) {
    std::vector<wstring> const sentences = sentencesOf(text);
    if (sentences.size() > MAX_SENTENCES) return {};
    bool const mayAct = std::ranges::all_of(sentences, isOrder);
    wstring answers;
    for (wstring const& sentence : sentences) {
        remember(m_inputs, sentence);
        wstring answer = Reply(parser, *this, mayAct).to(sentence);
        WordCounts const said = m_counts(sentence);
        if (answer.empty())
            if (auto const [category, share, isOnly] = parser.nearest(said, place);
                share >= CERTAIN && isOnly)
                answer = Reply(parser, *this, mayAct && isOrdered(*category, said, parser.words()))
                             .from(*category);
        if (answers.find(answer) == answers.npos) append(answers, L" ", answer);
    }
    if (!answers.empty()) remember(m_answers, answers);
    return answers;
}

wstring Conversation::guess(AIMLParser const& parser, wstring const& text, wstring const& place) {
    AIMLParser::Near best{nullptr, LIKELY};
    wstring guessed;
    for (wstring const& sentence : sentencesOf(text)) {
        AIMLParser::Near const near = parser.nearest(m_counts(sentence), place);
        if (near.share < best.share) continue;
        best = near;
        guessed = sentence;
    }
    if (!best.category) return {};
    remember(m_inputs, guessed); // for its facts
    wstring const answer = Reply(parser, *this, false).from(*best.category);
    if (answer.empty()) return {};
    return L"In case you mean " + inQuotes(best.category->question) + NEW_LINE + answer;
}

wstring Conversation::remark(AIMLParser const& parser, wstring const& pattern) {
    return Reply(parser, *this, false).to(pattern);
}

} // namespace chat
