#include "talk/talkengine.h"

#include "base/command.h"
#include "base/logger.h"
#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "talk/answer.h"
#include "talk/arranging.h"
#include "talk/boardfacts.h"
#include "talk/commands.h"
#include "talk/facts.h"
#include "talk/gamenames.h"
#include "talk/openings.h"
#include "talk/phrasing.h"
#include "talk/places.h"
#include "talk/typedmove.h"
#include "talk/wordedmove.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>

using std::wstring;

namespace {

constexpr wchar_t const* AGAIN = L"Do that again!";
constexpr auto MOMENT = std::chrono::milliseconds(0);

// "My name is Ben and I'm nine", "I'm Ben"; "im ben" only if that is surely a name, and not "im tired".
wstring introducedIn(wstring const& sentence, bool isSure) {
    static QRegularExpression const named(
        R"((?<!your )\bname(?:'?s| is| to) (?!not\b)([^\s.,;!?].*?)\s*(?:$|[.,;!?]|\b(?:and|but|what'?s|i'?m|who)\b))"),
        introduced(R"(\b(?:[Ii](?:['\x{2019}]?m| am)|[Cc]alls? me|[Cc]alled|(?:[Nn]ame )?me,?|[Tt]his is|)"
                   R"((?:[Ii]t|[Mm]ine)(?:['\x{2019}]?s| is)) )"
                   R"(((?:(?:Mr|Mrs|Ms|Dr)\. )?\p{Lu}[\p{L}'-]+(?: \p{Lu}[\p{L}'-]+)*))"),
        small(
            R"(\b(?:[Ii](?:['\x{2019}]?m| am)|[Cc]all me|[Tt]his is|[Ii]t['\x{2019}]?s(?: me,?)?) (?!me\b)(\p{Ll}+)(?:\W*$|,| and\b| [Ii]'?m\b| \d))");
    QString const text = QString::fromStdWString(sentence);
    auto found = named.match(text);
    if (!found.hasMatch()) found = introduced.match(text);
    if (!found.hasMatch() && isSure) found = small.match(text);
    return found.captured(1).toStdWString();
}

bool asksWhatIsAllowed(wstring const& line) {
    static QRegularExpression const words(
        R"(^((so|and|but|or|ok|wait|hey),? )*(can(?! (i|we) (have|play))|may|must|does|do|is it|are|)"
        R"(what if|what happens|why can'?t)\b|\b(have to|allowed|legal)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return QString::fromStdWString(line).contains(words);
}

// A line may hold a position: "what is this: 8/8/8/4k3/8/8/4P3/4K3 w - - 0 1".
wstring fenIn(wstring const& text) {
    static QRegularExpression const shape(
        R"(^([\w+~]+(/[\w+~]+){4,}( [wb] .*)?|[WB]:[WB][\w,:]+\.?)$|(?<!\S)([pnbrqkPNBRQK1-8]+/){7}[pnbrqkPNBRQK1-8]+( [wb]( [-\w]+)*)?)");
    return shape.match(QString::fromStdWString(text)).captured().toStdWString();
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
    m_conversation.m_variables.load(files.variables);
    m_conversation.m_command = chat::runCommand;
    m_conversation.m_fact = [this](wstring const& name, wstring const& sentence) {
        if (name == L"introduced") return introducedIn(sentence, m_conversation.m_mayAct);
        BaseGame const* const named = chat::gameNamedIn(m_words, sentence);
        if (name != L"named game" || (named && named != XBase::me()->m_pGame))
            return chat::fact(name, named, sentence);
        BaseGame const* const kind = chat::kindNamedIn(m_words, sentence);
        return chat::fact(name, kind ? kind : named, sentence);
    };
    startReading(m_own, [this, files](chat::AIMLParser& parser) {
        m_meanings.load(chat::MEANINGS_FILE);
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
    m_conversation.say(answer);
    if (wstring const error = m_conversation.m_variables.saveChanges(); !error.empty())
        chat::addLine(answer, L"I couldn't write that down, so I will forget it: " + error);
    return answer;
}

wstring MyTalkEngine::route(wstring const& line) {
    wstring order = line;
    mylb::trimRight(order, L".! ");
    bool const isQuestion = line.ends_with(L'?'); // "search for a game?"
    bool const isBoast = XBase::me()->m_pGame->m_isPuzzle && mylb::cmpi(order, L"done") == 0; // it is solved
    // While there is no log, it is said by somebody who wants to go.
    bool const isFarewell = !mylb::Logger::me().m_on && mylb::cmpi(order, L"log off") == 0;
    bool const isTalk = isQuestion || isBoast || isFarewell;
    if (wstring const answer = isTalk ? L"" : chat::runCommand(order); !answer.empty()) {
        m_lastOrder = order == L"restart" ? L"" : line; // a second one would undo it
        return answer;
    }
    if (wstring const fen = fenIn(line); !fen.empty()) return chat::runCommand(L"fen " + fen);
    if (wstring const answer = playGameOrMove(order); !answer.empty()) {
        m_lastOrder.clear();
        return answer;
    }
    if (wstring const spelled = m_words.withoutSlips(line); spelled != line) return route(spelled);
    if (!isLoaded())
        return L"I'm still reading my notes. Commands and moves work already; ask me again in a moment.";
    return converse(line);
}

chat::Meaning MyTalkEngine::meaningOf(wstring const& text) const {
    chat::Texts const places = chat::placesNow();
    if (wstring const question = m_meanings.called(text, places); !question.empty()) return {question, 1};
    return m_meanings.of(chat::sayingOf(m_words, text, places));
}

// "g2g", "3+2" and "1v1" have the shape of a move.
bool MyTalkEngine::isKnownAsTalk(wstring const& text) {
    static std::set<wstring> const ofMoves{L"", L"Play that move!", L"How do I enter a digit?"};
    chat::Meaning const meaning = isLoaded() ? meaningOf(text) : chat::Meaning();
    return meaning.certainty == 1 && !ofMoves.contains(meaning.question);
}

wstring MyTalkEngine::converse(wstring const& typed) {
    bool const isInSetup = chat::placesNow() == chat::Texts{chat::SETUP};
    wstring const line = isInSetup ? chat::asOrder(typed) : typed;
    chat::Understood const understood =
        chat::understand(line, [this](wstring const& text) { return meaningOf(text); });
    if (wstring const arranged = isInSetup ? chat::arrangeIfTold(line, understood) : L""; !arranged.empty()) {
        m_lastOrder = line;
        return arranged;
    }
    wstring answer =
        understood.degree == chat::Understood::PARTLY ? L"I understood only a part of that." : L"";
    // A question changes nothing, nor does a wish beside one, or what is only understood by half.
    bool const isGuess = understood.degree == chat::Understood::GUESSED;
    bool const mayAct = understood.degree == chat::Understood::WELL && !chat::isQuestion(line);
    bool const isRepeated = mayAct && understood.parts.front().meaning.question == AGAIN;
    if (isRepeated && !m_lastOrder.empty() && !XBase::me()->m_pGame->m_isEnded)
        return route(wstring(m_lastOrder));
    bool const isOrder = std::ranges::any_of(understood.parts, &chat::Understood::Part::isOrder);
    m_lastOrder = mayAct && isOrder && !isRepeated ? line : L""; // "again" can't be done again
    for (chat::Understood::Part const& part : understood.parts)
        if (wstring const next = answerTo(part, isGuess, mayAct); answer.find(next) == answer.npos)
            chat::append(answer, L" ", next);
    return understood.parts.empty() ? notUnderstood(line) : answer;
}

wstring MyTalkEngine::answerTo(chat::Understood::Part const& part, bool isGuess, bool mayAct) {
    m_conversation.hear(part.text);
    m_conversation.m_mayAct = mayAct;
    wstring const answer = m_conversation.remark(*m_own.parser, part.meaning.question);
    m_conversation.m_mayAct = true;
    return isGuess ? L"I'm not sure that I understood you. In case you mean " +
                         chat::inQuotes(part.meaning.question) + chat::NEW_LINE + answer
                   : answer;
}

wstring MyTalkEngine::notUnderstood(wstring const& line) {
    if (m_others.isDone())
        if (wstring const answer = m_conversation.answer(*m_others.parser, line); !answer.empty())
            return answer;
    wstring const rule =
        asksWhatIsAllowed(line) ? m_conversation.remark(*m_own.parser, L"XPERHAPS A RULE") : L"";
    return L"I didn't understand that. " +
           (rule.empty() ? L"You can ask \"What are the rules?\", or type \"help\" for my commands." : rule);
}

wstring MyTalkEngine::playGameOrMove(wstring const& text) {
    bool const isInSetup = chat::placesNow() == chat::Texts{chat::SETUP};
    if (isInSetup && mylb::cmpi(text, L"go") == 0) return chat::runCommand(L"done"); // it is no game there
    BaseGame* const game = chat::gameCalled(m_words, text);
    bool const isTalk = !game && !isInSetup && isKnownAsTalk(text);
    wstring answer = game || isTalk || isInSetup ? L"" : chat::playLine(text);
    if (answer.empty()) answer = game ? switchTo(*game) : isTalk ? L"" : chat::playTyped(text);
    if (!game && !answer.empty() && isInSetup) // "e2-e4" moves the piece there
        if (wstring const arranged = chat::arrange(text); !arranged.empty()) answer = arranged;
    if (answer.empty()) answer = chat::playWalk(text);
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
    if (m_remarks) return chat::addLine(*m_remarks, text);
    if (text.empty()) return;
    m_conversation.say(text);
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
