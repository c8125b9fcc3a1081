#include "talk/settingwords.h"

#include "base/numbers.h"
#include "base/style.h"
#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/namedsides.h"

#include <QRegularExpression>

#include <algorithm>
#include <climits>
#include <optional>

using std::wstring;

namespace chat {

namespace {

constexpr int MINUTE = 60, HEXAGONAL = 6; // directions

// What is wrong with the value, empty: it is chosen. Nothing: the words name none, or more than one.
using Choice = std::optional<wstring>;

XBase& base() { return *XBase::me(); }
BaseGame& game() { return *base().m_pGame; }

// ----- on and off

template<bool& (*setting)()>
Choice turn(QString words) {
    static QRegularExpression const missed(
        R"(\bthere('s| is) no\b|\b(can't|cannot|don't) hear\b|\btoo quiet\b)"),
        on(R"((?<!don't )\b(on(?! my)|again|aloud|out loud|louder|read|speak|say|announce|to hear|)"
           R"(talk to me|tell me)\b)"),
        otherVoice(R"(\b(man's|woman's|male|female|other|another|different|deeper)\b)"),
        off(R"(\b(off|stop|quiet|quieter|silent|silence|mute|shut|no|without|disable|annoying|awful|horrible|)"
            R"(hate|mad|nerves|scare[ds]|put out|noisy|(?<!out )loud|too much|slow|slowly|faster|forever|)"
            R"(dizzy|skip|don't (?!see)|get rid|must go)\b)");
    bool const isMissed = words.contains(missed), isOn = isMissed || words.contains(on);
    if (isOn == (!isMissed && words.contains(off)) || (isOn && words.contains(otherVoice))) return {};
    setting() = isOn;
    return L"";
}

bool& sound() { return base().m_soundOn; }
bool& speech() { return base().m_speechOn; }
bool& animation() { return base().m_engine.m_animate; }

// ----- colours

struct Scheme {
    wchar_t const* name;
    char const* words;
};
constexpr Scheme SCHEMES[]{{L"Desert", "desert|yellow|sand"},
                           {L"Forest", "forest|green"},
                           {L"Orange", "orange"},
                           {L"Sea", "sea|blue"},
                           {L"Snow", "snow|white|lighter|brighter"},
                           {L"Wood", "wood|wooden|brown"},
                           {L"Night", "night|dark|darker"}};

Choice chooseColours(QString words) {
    static QRegularExpression const isNoWish(
        R"(\b(too|less|awful|hurts?|hurting|hate|ugly|don't|doesn't|not|dull|boring|hard|hardly|can't|looks|)"
        R"(pieces|men|discs|stones|ones|than|red)\b)");
    std::vector<int> named;
    for (int i = 0; i < int(std::size(SCHEMES)); ++i)
        if (words.contains(QRegularExpression(QString("\\b(%1)\\b").arg(SCHEMES[i].words))))
            named.push_back(i);
    if (named.size() != 1 || words.contains(isNoWish)) return {};
    selectStyle(named[0]);
    return L"";
}

wstring coloursNow() {
    size_t const now = getStyleIndex();
    return now < std::size(SCHEMES) ? L"The colours are those of " + inQuotes(SCHEMES[now].name) + L"."
                                    : L"The colours are your own.";
}

// ----- the board

BoardSize sizeNow() { return {game().m_rows, game().m_cols}; }
wstring nameOf(BoardSize size) { return std::to_wstring(size.rows) + L"x" + std::to_wstring(size.cols); }

BoardSize sizeNamedIn(QString words) {
    static QRegularExpression const named(R"(([a-z]+|\d+) ?(?:x|by|times|\*|×) ?([a-z]+|\d+))"),
        notWord(R"(\W+)"), smaller(R"(\b(smaller|tiny|small|shorter)\b)"),
        bigger(R"(\b(bigger|larger|big|large)\b)"), smallest(R"(\b(smallest|tiniest)\b)"),
        biggest(R"(\b(biggest|largest|huge|massive|giant|enormous|the big one)\b)"),
        tooBig(R"(.*\btoo (big|large|much|many|long|huge)\b)"), // "19x19 is too much"
        tooSmall(R"(.*\btoo (small|tiny|short|few|little)\b)");
    words.replace(tooBig, "smaller").replace(tooSmall, "bigger");
    for (auto found = named.globalMatch(words); found.hasNext();) {
        auto const match = found.next();
        BoardSize const size{numberCalled(match.captured(1)), numberCalled(match.captured(2))};
        if (size.rows && size.cols) return size;
    }
    auto const area = [](BoardSize size) { return size.rows * size.cols; };
    std::span<BoardSize const> const sizes = game().sizes();
    std::vector<BoardSize> squares; // "a 9", "thirteen lines"
    for (BoardSize const size : sizes) {
        bool const isNamed = std::ranges::any_of(
            words.split(notWord), [&](QString const& word) { return numberCalled(word) == size.rows; });
        if (isNamed && size.rows == size.cols) squares.push_back(size);
    }
    if (squares.size() == 1) return squares[0];
    if (words.contains(smallest) && !sizes.empty()) return *std::ranges::min_element(sizes, {}, area);
    if (words.contains(biggest) && !sizes.empty()) return *std::ranges::max_element(sizes, {}, area);
    bool const isSmaller = words.contains(smaller);
    if (isSmaller == words.contains(bigger)) return {};
    BoardSize next;
    for (BoardSize const size : sizes) {
        bool const isOnWay = isSmaller ? area(size) < area(sizeNow()) : area(size) > area(sizeNow());
        if (isOnWay && (!next.rows || isSmaller == (area(size) > area(next)))) next = size;
    }
    return next;
}

Choice chooseSize(QString words) {
    BoardSize const wanted = sizeNamedIn(words);
    if (!wanted.rows) return {};
    if (std::ranges::count(game().sizes(), wanted) == 0) return L"There is no such board.";
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    base().m_engine.interrupt();
    if (wanted != sizeNow() && game().setSizes(wanted.rows, wanted.cols)) base().m_engine.startNewGame();
    return L"";
}

wstring boardNow() {
    std::vector<wstring> others;
    bool isSmallest = true, isLargest = true;
    for (BoardSize const size : game().sizes()) {
        if (size != sizeNow()) others.push_back(nameOf(size));
        isSmallest &= size.rows * size.cols >= sizeNow().rows * sizeNow().cols;
        isLargest &= size.rows * size.cols <= sizeNow().rows * sizeNow().cols;
    }
    wstring const now = game().m_dimension == HEXAGONAL ? L""
                                                        : L"The board is " + nameOf(sizeNow()) +
                                                              (others.empty() ? L". "
                                                               : isSmallest   ? L", the smallest. "
                                                               : isLargest    ? L", the largest. "
                                                                              : L". ");
    if (others.empty()) return now + game().m_displayName + L" has no other size.";
    return now + L"Game, Properties also has " + listOf(others, others.size()) + L".";
}

// ----- time

int nearest(std::vector<nuvik::TimeChoice> const& times, int seconds) {
    auto const distance = [&](nuvik::TimeChoice const& time) {
        return time.seconds == 0 ? INT_MAX : std::abs(time.seconds - seconds);
    };
    return std::ranges::min_element(times, {}, distance)->seconds;
}

// Seconds are for a move, minutes for the game.
Choice chooseTime(QString words) {
    static QRegularExpression const named(R"(([a-z]+|\d+)[ -]?(sec|min))"),
        ofMove(R"(\b(moves?|think|thinking)\b)"),
        none(R"(\b(without|no|unlimited|forget|drop|remove)\b.*\b(time|clock|limit)\b|^unlimited$)"),
        increment(R"((\b(plus|and another|with \w+( extra)? sec\w*)\b|\+).*)"), // there is none
        ofBoth(R"(\b(got|have|till|until|before|left)\b)"),                     // "I have ten minutes"
        eachItsOwn(R"(\b(me|i)\b.*\b(you|him|her)\b.*\d|\b(you|him|her)\b.*\d.*\b(me|i)\b)");
    static std::pair<QRegularExpression, char const*> const usual[]{
        {QRegularExpression(R"(\bquarter of an hour\b)"), "15 min"},
        {QRegularExpression(R"(\bhalf an hour\b)"), "30 min"},
        {QRegularExpression(R"(\b(an|one|a whole) hour\b)"), "60 min"},
        {QRegularExpression(R"(\ba (whole |full )?minute\b)"), "1 min"}};
    for (auto const& [spoken, number] : usual) words.replace(spoken, number);
    bool const hasIncrement = words.contains(increment);
    words.remove(increment);
    if (words.contains(eachItsOwn)) return L"Both sides have the same time.";
    auto const found = named.match(words);
    int const number = numberCalled(found.captured(1));
    if (number <= 0 && hasIncrement) return L"Nothing can be added per move.";
    if (number <= 0 && !words.contains(none)) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (game().m_isPuzzle) return L"In a puzzle no time runs out.";

    bool const isSeconds = found.captured(2) == "sec", isOfMove = isSeconds || words.contains(ofMove);
    bool const isShared = !isOfMove && words.contains(ofBoth) && !words.contains("each");
    int const seconds = isSeconds ? number : number * MINUTE / (isShared ? 2 : 1);
    int const time =
        number <= 0 ? 0 : nearest(isOfMove ? nuvik::timesPerMove() : nuvik::timesPerGame(), seconds);
    // A move may not take as long as the game.
    if (!isOfMove && time > 0 && base().m_engine.m_moveTimeLimit >= time)
        base().setTime(true, nearest(nuvik::timesPerMove(), time / 4));
    if (isOfMove && game().m_gameTimeLimit > 0 && time >= game().m_gameTimeLimit)
        return L"That is more than the whole game has.";
    base().setTime(isOfMove, time);
    return hasIncrement ? L"Done, but nothing is added per move." : L"";
}

wstring timeNow() {
    auto const labelOf = [](std::vector<nuvik::TimeChoice> const& times, int index) {
        return index < 0 ? L"another time" : times[index].label;
    };
    wstring const ofGame = game().m_gameTimeLimit > 0
                               ? L"Each side has " +
                                     labelOf(nuvik::timesPerGame(), nuvik::getIndexForGameTime()) +
                                     L" for the game"
                               : L"The game has no time limit";
    wstring const ofMove =
        base().m_engine.m_moveTimeLimit > 0
            ? L"up to " + labelOf(nuvik::timesPerMove(), nuvik::getIndexForMoveTime()) + L" a move"
            : L"as long as I like";
    return ofGame + L", and I think " + ofMove + L".";
}

struct Setting {
    wchar_t const *name, *way; // to change it; null: what it is now tells that, too
    Choice (*choose)(QString words);
    wstring (*now)();
};

constexpr Setting SETTINGS[]{
    {L"sound", L"say \"Sounds on\" or \"Sounds off\"", turn<sound>,
     [] { return wstring(sound() ? L"The sounds are on." : L"The sounds are off."); }},
    {L"speech", L"say \"Voice on\" or \"Voice off\"; File, Preference, Speach has other voices", turn<speech>,
     [] { return wstring(speech() ? L"My voice is on." : L"My voice is off."); }},
    {L"animation", L"say \"Animation on\" or \"Animation off\"", turn<animation>,
     [] {
         return wstring(animation() ? L"Pieces slide to their cells."
                                    : L"Pieces stand on their new cells at once.");
     }},
    {L"colours",
     L"name a colour for the board: yellow, green, orange, blue, white, brown or dark. The pieces change "
     L"with it",
     chooseColours, coloursNow},
    {L"size", nullptr, chooseSize, boardNow},
    {L"time", L"say \"Five minutes each\", \"Ten seconds a move\" or \"No time limit\"", chooseTime,
     timeNow}};

} // namespace

wstring changeSetting(wstring const& nameAndWords) {
    auto const [name, words] = mylb::splitByCommandArgument(nameAndWords);
    auto const setting =
        std::ranges::find_if(SETTINGS, [&](Setting const& each) { return name == each.name; });
    if (setting == std::end(SETTINGS)) return {};
    Choice const choice =
        setting->choose(QString::fromStdWString(words).toLower().replace(QChar(0x2019), "'"));
    if (MyEnv::pMe) MyEnv::pMe->refreshControls();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    if (choice) return (choice->empty() ? L"Done." : *choice) + L' ' + setting->now();
    return setting->now() + (setting->way ? L" To change that, " + wstring(setting->way) + L"." : L"");
}

// "White should be at the bottom", which it may be.
wstring turnBoard(wstring const& words) {
    if (!words.empty() && !words.starts_with(L". ")) return {};
    static QRegularExpression const wish(
        R"(\b(white|black|red)\b.*\b(?:(bottom|below|near\w*)|top|above|far)\b)",
        QRegularExpression::CaseInsensitiveOption);
    auto const found = wish.match(QString::fromStdWString(words));
    if (STONE const side = colourCalled(found.captured(1).toStdWString()); side != STONE_FREE) {
        bool const isBelow = goesUp(*base().m_pBoard, side);
        if (isBelow != found.captured(2).isEmpty()) return game().getStoneName(side) + L" is there already.";
    }
    if (wstring const reason = nuvik::isOnServer() ? whyNotNow() : L""; !reason.empty()) return reason;
    base().onCommand(base().m_pBoard->m_rowsFromTop ? msg_FROM_BOTTOM : msg_FROM_TOP);
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    return game().m_readsFromTop ? game().m_displayName + L" is always shown from this side."
                                 : L"Done. You see the board from the other side.";
}

} // namespace chat
