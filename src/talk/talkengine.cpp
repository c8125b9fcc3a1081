#include "talk/talkengine.h"

#include "base/command.h"
#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/facts.h"
#include "talk/gamenames.h"
#include "talk/pages.h"
#include "talk/phrasing.h"
#include "talk/typedmove.h"

using std::wstring;

namespace {

constexpr auto MOMENT = std::chrono::milliseconds(0);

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
    m_conversation.m_variables.load(files.variables);
    m_conversation.m_command = chat::runCommand;
    m_conversation.m_fact = [this](wstring const& name, wstring const& sentence) {
        return chat::fact(name, chat::gameNamedIn(m_words, sentence).game);
    };
    m_conversation.m_passage = [this](wstring const& words, wstring const& sentence) {
        return passage(words, sentence);
    };
    m_conversation.m_counts = [this](wstring const& sentence) { return countsOf(sentence); };
    m_own = startReading({}, files.list);
    if (!files.aimlFolder.empty()) m_others = startReading(files.aimlFolder, {});
}

MyTalkEngine::Reading MyTalkEngine::startReading(wstring const& folder, wstring const& list) {
    return {std::async(std::launch::async,
                       [this, folder, list] {
                           auto parser = std::make_unique<chat::AIMLParser>(m_words, m_stopLoading);
                           parser->init(folder, list);
                           return parser;
                       }),
            nullptr};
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
    if (wstring const answer = playGameOrMove(order); !answer.empty()) return answer;
    if (!isLoaded())
        return L"I'm still reading my notes. Commands and moves work already; ask me again in a moment.";
    return converse(line);
}

wstring MyTalkEngine::converse(wstring const& line) {
    constexpr double MOST = 0.7;
    bool const isSetup = XBase::me()->m_pBoard->m_setupState == setup_EDITING;
    wstring const place = isSetup ? L"set-up" : XBase::me()->m_pGame->m_displayName;
    if (wstring const answer = m_conversation.answer(*m_own.parser, line, place); !answer.empty())
        return answer;
    wstring const rule = chat::tells(countsOf(line)) ? ruleOn(line, line, MOST) : L"";
    if (!rule.empty()) return L"This from the rules may help." + (chat::NEW_LINE + rule);
    if (wstring const guess = m_conversation.guess(*m_own.parser, line, place); !guess.empty()) return guess;
    if (m_others.isDone())
        if (wstring const answer = m_conversation.answer(*m_others.parser, line); !answer.empty())
            return answer;
    return L"I didn't understand that. Ask \"What are the rules?\" or \"What should I play?\", or type "
           L"\"help\" for my commands.";
}

// Of the game that the sentence names, or that on the board.
wstring MyTalkEngine::ruleOn(wstring const& words, wstring const& sentence, double share) const {
    BaseGame const* const named = chat::gameNamedIn(m_words, sentence).game;
    return chat::passageOn(named ? *named : *XBase::me()->m_pGame, m_words, countsOf(words), share);
}

wstring MyTalkEngine::passage(wstring const& words, wstring const& sentence) const {
    constexpr double SOME = 0.4, ANY = 0.01;
    if (words.empty()) return ruleOn(sentence, sentence, SOME);
    wstring const rule = ruleOn(words, sentence, ANY);
    return rule.empty() ? L"I find nothing on that in the rules of this game." : rule;
}

// The name of a game counts only if it is all that the sentence tells: "Let's play Othello".
chat::WordCounts MyTalkEngine::countsOf(wstring const& sentence) const {
    auto [game, rest] = chat::gameNamedIn(m_words, sentence);
    if (game && !chat::tells(m_words.countsOf(rest))) rest.insert(rest.end(), {L"game", L"gamename"});
    return m_words.countsOf(rest);
}

wstring MyTalkEngine::playGameOrMove(wstring const& text) {
    auto const [game, rest] = chat::gameNamedIn(m_words, text);
    bool const isGame = game && rest.empty() && !text.ends_with(L'?');
    wstring const answer = isGame ? switchTo(*game) : chat::playTyped(text);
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
