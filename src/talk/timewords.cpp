#include "talk/timewords.h"

#include "core/play/xbase.h"
#include "talk/commands.h"
#include "talk/namednumbers.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <climits>

using std::wstring;

namespace chat {

namespace {

constexpr int MINUTE = 60;

XBase& base() { return *XBase::me(); }
BaseGame& game() { return *base().m_pGame; }

int nearest(std::vector<nuvik::TimeChoice> const& times, int seconds) {
    auto const distance = [&](nuvik::TimeChoice const& time) {
        return time.seconds == 0 ? INT_MAX : std::abs(time.seconds - seconds);
    };
    return std::ranges::min_element(times, {}, distance)->seconds;
}

struct NamedTime {
    int number = 0;
    bool isSeconds = false;
};

// "My bus goes in 15 minutes, 5 minutes each": the time that is each side's, or else the first.
NamedTime timeNamedIn(QString const& words) {
    static QRegularExpression const named(
        R"(([a-z]+|\d+)[ -]?(sec|min)[a-z]*( (?:each|per|a side|a player))?)");
    NamedTime first;
    for (auto found = named.globalMatch(words); found.hasNext();) {
        auto const match = found.next();
        NamedTime const time{numberCalled(match.captured(1)), match.captured(2) == "sec"};
        if (time.number > 0 && !match.captured(3).isEmpty()) return time;
        if (first.number <= 0) first = time;
    }
    return first;
}

// "Five minutes for me and one for you"
bool wantsTwoTimes(QString const& words) {
    static QRegularExpression const notWord(R"(\W+)"), ofMove(R"(\bmoves?\b)"),
        persons(R"(\b(me|i)\b.*\b(you|him|her)\b|\b(you|him|her)\b.*\b(me|i)\b)");
    return words.contains(persons) && !words.contains(ofMove) &&
           std::ranges::count_if(words.split(notWord, Qt::SkipEmptyParts),
                                 [](QString const& word) { return numberCalled(word) > 0; }) > 1;
}

} // namespace

// Seconds are for a move, minutes for the game.
std::optional<wstring> chooseTime(QString words) {
    static QRegularExpression const ofMove(R"(\b(moves?|think|thinking)\b)"),
        none(R"(\b(without|no|unlimited|forget|drop|remove|rid)\b.*\b(time|clocks?|limit)\b|^unlimited$|)"
             R"(\b(clocks?|limit)\b.*\b(off|away)\b|\b(off|away)\b.*\b(clocks?|limit)\b)"),
        increment(R"((\b(plus|and another|with \w+( extra)? sec\w*)\b|\+).*)"), // there is none
        // "I have ten minutes", "a game that lasts ten minutes"
        ofBoth(R"(\b(got|have|till|until|before|left|lasts?|takes?|altogether|in (all|total)|between us)\b)");
    static std::pair<QRegularExpression, char const*> const usual[]{
        {QRegularExpression(R"(\bquarter of an hour\b)"), "15 min"},
        {QRegularExpression(R"(\bhalf an hour\b)"), "30 min"},
        {QRegularExpression(R"(\b(an|one|a whole) hour\b)"), "60 min"},
        {QRegularExpression(R"(\ba (whole |full )?minute\b)"), "1 min"},
        {QRegularExpression(R"(\bbullet\b)"), "1 min"},
        {QRegularExpression(R"(\bblitz\b)"), "5 min"},
        {QRegularExpression(R"(\brapid\b)"), "15 min"}};
    for (auto const& [spoken, number] : usual) words.replace(spoken, number);
    bool const hasIncrement = words.contains(increment);
    words.remove(increment);
    if (wantsTwoTimes(words)) return L"Both sides have the same time.";
    auto const [number, isSeconds] = timeNamedIn(words);
    if (number <= 0 && hasIncrement) return L"Nothing can be added per move.";
    if (number <= 0 && !words.contains(none)) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (game().m_isPuzzle) return L"In a puzzle no time runs out.";

    bool const isOfMove = isSeconds || words.contains(ofMove);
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

} // namespace chat
