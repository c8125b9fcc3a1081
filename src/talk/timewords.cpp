#include "talk/timewords.h"

#include "core/play/xbase.h"
#include "talk/commands.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <climits>

using std::wstring;

namespace chat {

namespace {

constexpr int MINUTE = 60, HOUR = 3600, USUAL_GAME = 10 * MINUTE, USUAL_MOVE = 10;

int nearest(std::vector<nuvik::TimeChoice> const& times, int seconds) {
    auto const distance = [&](nuvik::TimeChoice const& time) {
        return time.seconds == 0 ? INT_MAX : std::abs(time.seconds - seconds);
    };
    return std::ranges::min_element(times, {}, distance)->seconds;
}

QString withNumbers(QString words) {
    static std::pair<QRegularExpression, char const*> const usual[]{
        {QRegularExpression(R"(\bquarter of an hour\b)"), "15 min"},
        {QRegularExpression(R"(\bhalf an hour\b)"), "30 min"},
        {QRegularExpression(R"(\b(an|a whole) hour\b)"), "1 hour"},
        {QRegularExpression(R"(\ba (whole |full )?min(ute)?\b)"), "1 min"},
        {QRegularExpression(R"(\bfor a second\b)"), "1 sec"},
        {QRegularExpression(R"(\b(\d+) ?\+(?= ?\d))"), "\\1 min +"},
        {QRegularExpression(R"(\b(instantly|immediately|at once)\b)"), "1 sec"},
        {QRegularExpression(R"(\b(\d+|five|ten|fifteen|twenty|thirty) each\b)"), "\\1 min each"},
        {QRegularExpression(R"(\bbullet\b(?!.*\d))"), "1 min"},
        {QRegularExpression(R"(\b(blitz|(speed|fast|quick) (game|chess))\b(?!.*\d))"), "5 min"},
        {QRegularExpression(R"(\b(make (that|it) \w+)$)"), "\\1 min"}, // "make that twenty"
        {QRegularExpression(R"(\brapid\b(?!.*\d))"), "15 min"}};
    for (auto const& [spoken, number] : usual) words.replace(spoken, number);
    return words;
}

struct NamedTime {
    int seconds = 0;
    bool isInSeconds = false;
};

// "My bus goes in 15 minutes, 5 minutes each": the time that is each side's, or else the first.
NamedTime timeNamedIn(QString const& words) {
    static QRegularExpression const named(
        R"(([a-z]+|\d+)[ -]?(?:more |extra )?(sec|min|hour|[sm]\b)[a-z]*( (?:each|per|a side|a player))?)");
    NamedTime first;
    for (auto found = named.globalMatch(words); found.hasNext();) {
        auto const match = found.next();
        QChar const unit = match.captured(2)[0];
        int const length = unit == 's' ? 1 : unit == 'm' ? MINUTE : HOUR;
        NamedTime const time{length * numberCalled(match.captured(1)), unit == 's'};
        if (time.seconds > 0 && !match.captured(3).isEmpty()) return time;
        if (first.seconds <= 0 && time.seconds > 0) first = time; // "wants" holds no seconds
    }
    return first;
}

// "Five minutes for me and one for you", "give him more time than me"
bool wantsTwoTimes(QString const& words) {
    static QRegularExpression const notWord(R"(\W+)"), ofMove(R"(\bmoves?\b)"),
        persons(R"(\b(me|i|myself)\b.*\b(you|him|her|yourself|computer)\b|\b(you|him|her)\b.*\b(me|i)\b|)"
                R"(\b(white|black)\b.*\b(black|white)\b)"),
        unequal(
            R"(\b(more|less|extra) time\b.*\bthan\b|\bfor (me|my \w+|him|her) only\b|)"
            R"(\bon (mine|his|hers|my clock)\b|\bgive (him|her|you|myself|my \w+) (more|less|extra) time\b|)"
            R"(\b(he|she|one of us) (have|has|gets?) (more|less|extra) time\b)");
    if (words.contains(unequal)) return true;
    return words.contains(persons) && !words.contains(ofMove) &&
           std::ranges::count_if(words.split(notWord, Qt::SkipEmptyParts),
                                 [](QString const& word) { return numberCalled(word) > 0; }) > 1;
}

// "Think longer", "don't think so long"; 0: nothing of that kind is said.
int otherThinkingTime(QString const& words) {
    static QRegularExpression const shorter(
        R"(\b(think|thinking)\b.*\b(shorter|less|faster|quicker|so long)\b|\b(shorter|faster|less) thinking\b|\byourself less time\b)"),
        longer(R"(\bthink(ing)?\b.* (longer|deeper|more)\b|\btake (more time|longer)\b)");
    int const now = base().m_engine.m_moveTimeLimit;
    if (words.contains(shorter))
        return nearest(nuvik::timesPerMove(), now > 0 ? std::min(now / 2, USUAL_MOVE) : USUAL_MOVE);
    return words.contains(longer) && now > 0 ? nearest(nuvik::timesPerMove(), now * 2) : 0;
}

} // namespace

// What can't be had.
wstring refusedTime(QString const& words) {
    static std::pair<QRegularExpression, wchar_t const*> const missing[]{
        {QRegularExpression(R"(\b(first )?(\d\d|twenty|thirty|forty) moves\b)"),
         L"A number of moves can't have a time of its own, only the whole game: an hour each at most."},
        {QRegularExpression(R"(\b(alarm|ring|rings|bell|tell (me|us)|remind)\b)"),
         L"I am no alarm clock, and nothing rings when a time is over."},
        {QRegularExpression(R"(\badd\b.*\bsec\w* (per|each|every|after|a) \w*\s?move|^\D*\bincrement\b\D*$)"),
         L"Nothing can be added per move."}};
    for (auto const& [wish, answer] : missing)
        if (words.contains(wish)) return answer;
    return wantsTwoTimes(withNumbers(words)) ? L"Both sides have the same time." : L"";
}

// Seconds are for a move, minutes for the game.
std::optional<wstring> chooseTime(QString words) {
    static QRegularExpression const ofMove(R"(\b(moves?|think|thinking)\b)"),
        none(
            R"(\b(don'?t|do not|never)\b.*\b(want|need|like|use)\b.*\b(clock|timer|stopwatch|timed|time limit)\b|)"
            R"(\b(without|no|unlimited|forget|drop|remove|rid|stop)\b.*\b(time|timer|stopwatch|countdown|clocks?|limits?)\b|)"
            R"(^unlimited$|\bleave the time out\b|\bas long as (i|we) (like|want)\b|)"
            R"(\b(clocks?|the time|timer|limit)\b.*\b(off|away)\b|\b(off|away)\b.*\b(clocks?|timer|limit)\b)"),
        clock(
            R"(\b(put|set|want|need|give|with|have|like|on|chess)\b.*\b(a|the|chess) (clock|timer|time limit)\b|)"
            R"(\bclock (back )?on\b|\bcountdown\b)"),
        increment(R"((\b(plus|and (then|another)|with (an? )?\w+( extra)? sec\w*)\b|\+).*)"), // there is none
        more(R"(\b(add|(?<!one )more|extra)\b)"), quickly(R"(\byou\b.*\b(quick|quickly|fast|faster)\b)"),
        // "I have ten minutes", "a game that lasts ten minutes"
        ofBoth(
            R"(\b(got|have|till|until|before|left|lasts?|takes?|altogether|whole game|in (all|total)|between us)\b)");
    words = withNumbers(words);
    bool const hasIncrement = words.contains(increment);
    words.remove(increment);
    auto const [named, isInSeconds] = timeNamedIn(words);
    int const limit = std::max(0, int(game().m_gameTimeLimit));
    int const thinking = named > 0 ? 0 : otherThinkingTime(words);
    bool const isOfMove = isInSeconds || (named > 0 && words.contains(ofMove)),
               isMore = !isOfMove && thinking == 0 && words.contains(more) && !words.contains(none);
    if (named <= 0 && hasIncrement) return L"Nothing can be added per move.";
    bool const isNone = words.contains(none),
               isUsual = !isNone && (isMore ? limit > 0 : words.contains(clock));
    if (isMore && limit == 0 && named <= 0) return L"Take all the time that you like.";
    if (named > 0 ? isMore && limit == 0 : thinking == 0 && !isNone && !isUsual) return {};
    if (wstring const reason = whyNoChoice(); !reason.empty()) return reason;
    if (game().m_isPuzzle) return L"In a puzzle no time runs out.";
    if (thinking > 0) {
        int const now = base().m_engine.m_moveTimeLimit;
        base().setTime(true, thinking);
        return thinking == now ? L"That is as far as it goes."
               : thinking < now
                   ? L""
                   : L"Done, but I only look further ahead at a higher level: say \"Make it harder\".";
    }

    bool const isShared = !isOfMove && words.contains(ofBoth) && !words.contains("each");
    int const wanted = named > 0 || !isUsual ? named : isMore ? USUAL_GAME / 2 : USUAL_GAME;
    int const seconds = (isMore ? limit : 0) + wanted / (isShared ? 2 : 1);
    int const time =
        seconds <= 0 ? 0 : nearest(isOfMove ? nuvik::timesPerMove() : nuvik::timesPerGame(), seconds);
    // A move may not take as long as the game.
    if (!isOfMove && time > 0 && base().m_engine.m_moveTimeLimit >= time)
        base().setTime(true, nearest(nuvik::timesPerMove(), time / 4));
    if (isOfMove && limit > 0 && time >= limit) return L"That is more than the whole game has.";
    base().setTime(isOfMove, time);
    if (isNone && words.contains(quickly)) base().setTime(true, USUAL_MOVE);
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
