#include "talk/talkengine.h"

#include "base/command.h"
#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/clauses.h"
#include "talk/commands.h"
#include "talk/facts.h"
#include "talk/gamenames.h"
#include "talk/pages.h"
#include "talk/phrasing.h"
#include "talk/setupwords.h"
#include "talk/typedmove.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace {

constexpr auto MOMENT = std::chrono::milliseconds(0);
constexpr wchar_t const* SETUP = L"in set-up"; // a section of the wordings

// "I'm Ben" gives a name, "I'm tired" none.
wstring introducedIn(wstring const& sentence) {
    static QRegularExpression const introduction(R"(\b[Ii](?:['\x{2019}]?m| am) (\p{Lu}\p{Ll}+)$)");
    return introduction.match(QString::fromStdWString(sentence)).captured(1).toStdWString();
}

// The sections of the wordings that hold now.
std::vector<wstring> sectionsHere() {
    XBase const& base = *XBase::me();
    if (base.m_pBoard->m_setupState == setup_EDITING) return {SETUP};
    std::vector<wstring> sections{L"in " + base.m_pGame->m_displayName};
    for (GameCategory const* group = &base.m_groups[base.m_pGame->m_gameGroup]; group;
         group = group->m_pParent)
        sections.push_back(L"in " + mylb::getMessage(group->m_titleCode));
    return sections;
}

wstring switchTo(BaseGame& game) {
    XBase& base = *XBase::me();
    if (nuvik::refusedOnServer()) return chat::whyNotNow();
    if (&game == base.m_pGame)
        return L"We are playing " + game.m_displayName + L" already. " + chat::fact(L"turn");
    chat::uncoverBoard();
    base.setGame(&game);
    return L"Now we are playing " + game.m_displayName + L". " + chat::fact(L"turn");
}

} // namespace

MyTalkEngine::MyTalkEngine(Files const& files) {
    me = this;
    mylb::addBaseCommands();
    chat::addGameCommands();
    m_words.load(files.words);
    for (BaseGame const* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames))
        m_wordings.learn(game->m_displayName);
    m_conversation.m_variables.load(files.variables);
    m_conversation.m_command = chat::runCommand;
    m_conversation.m_fact = [this](wstring const& name, wstring const& sentence) {
        return fact(name, sentence);
    };
    m_conversation.m_notUnderstood = [this](chat::Texts const& tried) { return notUnderstood(tried); };
    m_conversation.m_meantHere = [this](wstring const& sentence) { return meantHere(sentence); };
    m_conversation.m_isQuestion = [this](wstring const& sentence) { return isQuestion(sentence); };
    m_conversation.m_readings = [this](chat::Texts const& sentences) { return readings(sentences); };
    m_conversation.m_clauses = [this](wstring const& sentence) { return clauses(sentence); };
    startReading(m_own, [this, files](chat::AIMLParser& parser) {
        m_wordings.load(chat::WORDINGS_FILE);
        parser.init({}, files.list);
    });
    if (!files.aimlFolder.empty())
        startReading(m_others, [files](chat::AIMLParser& parser) { parser.init(files.aimlFolder, {}); });
}

void MyTalkEngine::startReading(Reading& reading, std::function<void(chat::AIMLParser&)> read) {
    reading.loader = std::async(std::launch::async, [this, read = std::move(read)] {
        auto parser = std::make_unique<chat::AIMLParser>(m_words, m_stopLoading);
        read(*parser);
        return parser;
    });
}

bool MyTalkEngine::Reading::isDone() {
    if (loader.valid() && loader.wait_for(MOMENT) == std::future_status::ready) parser = loader.get();
    return parser != nullptr;
}

MyTalkEngine::~MyTalkEngine() {
    m_stopLoading = true;
    mylb::MyCommand::all().clear();
    me = nullptr;
}

bool MyTalkEngine::isLoaded() { return m_own.isDone(); }
bool MyTalkEngine::hasReadAll() { return isLoaded() && (m_others.isDone() || !m_others.loader.valid()); }

wstring MyTalkEngine::answer(wstring line) {
    std::erase_if(line, [](wchar_t c) { return c == chat::HELP_LINK || c == chat::NEW_LINE; });
    line = chat::withSingleBlanks(line);
    if (line.empty()) return {};

    m_remarks.emplace();
    wstring answer = route(line);
    chat::addLine(answer, std::exchange(m_remarks, std::nullopt).value_or(L""));
    if (wstring const error = m_conversation.m_variables.saveChanges(); !error.empty())
        chat::addLine(answer, L"I couldn't write that down, so I will forget it: " + error);
    return answer;
}

wstring MyTalkEngine::route(wstring const& line) {
    wstring order = line;
    mylb::trimRight(order, L".! ");
    bool const isQuestion = line.ends_with(L'?'); // "search for a game?"
    if (wstring const answer = isQuestion ? L"" : chat::runCommand(order); !answer.empty()) return answer;
    bool const isSetup = XBase::me()->m_pBoard->m_setupState == setup_EDITING;
    if (wstring const answer = isSetup && !isQuestion ? chat::placeTyped(order) : L""; !answer.empty())
        return answer;
    if (wstring const answer = playGameOrMove(order); !answer.empty()) return answer;
    if (!isLoaded())
        return L"I'm still reading my notes. Commands and moves work already; ask me again in a moment.";
    return m_conversation.answer(*m_own.parser, line);
}

wstring MyTalkEngine::fact(wstring const& name, wstring const& sentence) const {
    if (name == L"introduced") return introducedIn(sentence);
    wstring const spelt = m_wordings.respelt(sentence);
    if (name == L"meant") return m_wordings.meant(chat::withoutGameName(m_words, spelt));
    return chat::fact(name, chat::gameNamedIn(m_words, spelt), spelt);
}

wstring MyTalkEngine::meantIn(wstring const& section, wstring const& sentence) const {
    return m_wordings.meant(chat::withoutGameName(m_words, m_wordings.respelt(sentence)), section);
}

wstring MyTalkEngine::meantHere(wstring const& sentence) const {
    for (wstring const& section : sectionsHere())
        if (wstring const question = meantIn(section, sentence); !question.empty()) return question;
    return {};
}

bool MyTalkEngine::isQuestion(wstring const& sentence) const {
    return sentence.ends_with(L'?') || m_wordings.isQuestion(chat::keysOf(m_words.wordsOf(sentence)));
}

// Many tell a story and then ask. The story matters only if the question says nothing without it, and no wish
// in it is an order.
std::vector<chat::Texts> MyTalkEngine::readings(chat::Texts const& sentences) const {
    bool const isAsked =
        std::ranges::any_of(sentences, [this](auto& sentence) { return isQuestion(sentence); });
    chat::Texts points, story, rest;
    wstring whole;
    for (wstring const& sentence : sentences) {
        chat::Keys const words = chat::keysOf(m_words.wordsOf(m_wordings.respelt(sentence)));
        bool const saysNothing = !whole.empty() && isQuestion(sentence) && m_wordings.isPointless(words);
        auto const [tells, wants] = m_wordings.beginning(words);
        wstring const bare = sentence.substr(0, sentence.find(L'?'));
        (saysNothing       ? rest
         : tells && !wants ? story
                           : points)
            .push_back(tells && isAsked ? bare + L'?' : sentence);
        chat::append(whole, L" ", bare);
    }
    if (std::max({points.size(), story.size(), rest.size()}) == sentences.size())
        return {points.empty() ? sentences : points};
    return {points, {whole + L'?'}, story, rest};
}

// Where anything is asked or excepted, nothing is an order: "clear the board, but leave the kings".
chat::Texts MyTalkEngine::clauses(wstring const& sentence) const {
    chat::Texts clauses = chat::clausesOf(sentence);
    if (isQuestion(sentence) || m_wordings.isLimited(chat::keysOf(m_words.wordsOf(sentence))) ||
        std::ranges::any_of(clauses, [this](auto& clause) { return isQuestion(clause); }))
        for (wstring& clause : clauses)
            if (!clause.ends_with(L'?')) clause += L'?';
    return clauses;
}

// What a sentence probably means, though some of its words are strange. Empty: nothing is near.
wstring MyTalkEngine::guess(wstring const& sentence, bool mustBeCertain) {
    m_conversation.m_inputs.front() = sentence; // for its facts
    wstring const spelt = m_wordings.respelt(sentence);
    chat::Keys const words = chat::withoutGameName(m_words, spelt);
    auto const nearest = [&](wstring const& section) {
        auto const [question, isGuess] = m_wordings.nearest(words, section);
        bool const isNear = question.ends_with(L'?') && isGuess != mustBeCertain; // an order is never guessed
        wstring const answer = isNear ? m_conversation.remark(*m_own.parser, question) : wstring();
        return answer.empty() || !isGuess
                   ? answer
                   : L"In case you mean " + chat::inQuotes(question) + chat::NEW_LINE + answer;
    };
    for (wstring const& section : sectionsHere())
        if (wstring const answer = nearest(section); !answer.empty()) return answer;
    if (mustBeCertain) return nearest({});

    BaseGame const* const named = chat::gameNamedIn(m_words, spelt);
    auto const [telling, vague] = m_wordings.tellingWords(words);
    wstring const paragraph = chat::paragraphWithMost(named ? *named : *XBase::me()->m_pGame, telling, vague);
    return paragraph.empty() ? nearest({}) : L"This from the rules may help." + (chat::NEW_LINE + paragraph);
}

wstring MyTalkEngine::notUnderstood(chat::Texts const& tried) {
    auto const isPart = [&](wstring const& text) {
        wstring const bare = text.substr(0, text.find(L'?'));
        return std::ranges::any_of(tried, [&](wstring const& other) {
            return other.size() > text.size() && other.find(bare) != other.npos;
        });
    };
    for (bool const mustBeCertain : {true, false})
        for (wstring const& sentence : tried)
            if (wstring const answer = guess(sentence, mustBeCertain); !answer.empty())
                return (!mustBeCertain     ? L"I'm not sure that I understood you. "
                        : isPart(sentence) ? chat::PARTLY_UNDERSTOOD
                                           : L"") +
                       answer;
    for (wstring const& sentence : tried)
        if (m_others.isDone())
            if (wstring const answer = m_conversation.remark(*m_others.parser, sentence); !answer.empty())
                return answer;
    for (wstring const& sentence : tried)
        if (XBase::me()->m_pGame->m_offersSetup && !meantIn(SETUP, sentence).empty())
            return L"I didn't understand that. If you want to set up a position: " +
                   m_conversation.remark(*m_own.parser, L"HOW DO I SETUP A POSITION");
    return L"I didn't understand that. You can ask \"What are the rules?\", or type \"help\" for my "
           L"commands.";
}

wstring MyTalkEngine::playGameOrMove(wstring const& text) {
    BaseGame* const game = chat::gameCalled(m_words, text);
    wstring const answer = game ? switchTo(*game) : chat::playTyped(text);
    if (!answer.empty()) tellNextMove();
    return answer;
}

wstring MyTalkEngine::greeting() const {
    wstring hello = L"Hello";
    chat::append(hello, L", ", m_conversation.m_variables.get(L"name"));
    return hello + L"! We are playing " + chat::fact(L"game") +
           L". Type a move, ask me about the game or the program, or type \"help\".";
}

wstring MyTalkEngine::lineFor(wstring const& event) {
    return isLoaded() ? m_conversation.remark(*m_own.parser, L"XEVENT " + event) : wstring();
}

void MyTalkEngine::tell(wstring const& text) {
    if (m_remarks)
        chat::addLine(*m_remarks, text);
    else if (!text.empty())
        m_show(text);
}

wstring MyTalkEngine::afterSearch(std::function<wstring()> result) {
    if (!XEngine::pMe->m_busy) return result();
    m_searchResult = std::move(result);
    return L"Let me think.";
}

void MyTalkEngine::onSearchEnd() {
    XEngine const& engine = *XEngine::pMe;
    bool const hasMove = engine.m_computerResult != move_INVALID;
    if (auto const result = std::exchange(m_searchResult, nullptr))
        return tell(hasMove ? result() : L"My search ended without a move.");

    bool const endsTurn =
        hasMove && engine.m_computerMoveType == mtype_PERMANENT && engine.m_computerResult != move_AGAIN;
    if (endsTurn && std::exchange(m_tellsMove, false))
        tell(L"I played " + chat::lastTurnOf(engine.m_computerSide) + L".");
}

wstring nuvik::talk(wstring const& line) {
    return MyTalkEngine::me ? MyTalkEngine::me->answer(line) : wstring();
}

wstring nuvik::getTalkMessage(wstring const& key) {
    if (!MyTalkEngine::me) return {};
    if (key != L"newgame") return MyTalkEngine::me->lineFor(key);
    int const days = whenGameWasPlayed(*XBase::me()->m_pGame); // 0: today, or never
    return MyTalkEngine::me->lineFor(days < 0 ? L"newgame unknown" : days == 0 ? key : L"newgame again");
}
