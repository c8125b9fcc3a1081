#include "talk/settingwords.h"

#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/colourwords.h"
#include "talk/commands.h"
#include "talk/namedcells.h"
#include "talk/namedsides.h"
#include "talk/onboard.h"
#include "talk/sizewords.h"
#include "talk/timewords.h"

#include <QRegularExpression>

#include <algorithm>
#include <optional>

using std::wstring;

namespace chat {

namespace {

// What is wrong with the value, empty: it is chosen. Nothing: the words name none, or more than one.
using Choice = std::optional<wstring>;

// ----- on and off

template<bool& (*setting)()>
Choice turn(QString words) {
    static QRegularExpression const missed(
        R"(\bthere('s| is) no\b|\b(can't|cannot|don't) hear\b|\btoo quiet\b)"),
        on(R"((?<!don't )(?<!don't want )\b(on(?! my)|(?<!off )again|aloud|out loud|(?<!stop )reading|read|speak|say|announce|narrate|)"
           R"(call out|shout|(?<!stop )beep|to hear|talk to me|tell me|(have|make) (some |a )?(sounds?|noise))\b)"),
        otherVoice(R"(\b(man's|woman's|male|female|other|another|different|deeper)\b)"),
        off(R"(\b(off|stop|sh+|shush|hush|quiet|quieter|silent|silence|mute|shut|no|without|disable|annoy|annoying|awful|horrible|)"
            R"(hate|mad|nerves|scare[ds]|put out|noisy|(?<!out )loud|too much|slow|slowly|faster|forever|)"
            R"(dizzy|skip|don't (?!see)|can't stand|racket|bleeping|kill|enough|get rid|(must|has to) go)\b)");
    bool const isMissed = words.contains(missed), isOn = isMissed || words.contains(on);
    if (isOn == (!isMissed && words.contains(off)) || (isOn && words.contains(otherVoice))) return {};
    setting() = isOn;
    return L"";
}

bool& sound() { return base().m_soundOn; }
bool& speech() { return base().m_speechOn; }
bool& animation() { return base().m_engine.m_animate; }

// "Speak up", "not so loud": neither on nor off.
template<bool& (*setting)()>
Choice turnOrAdjust(QString words, wchar_t const* way) {
    static QRegularExpression const louder(
        R"(\b(louder|speak up|turn (it|that|them|the (sounds?|volume)) up|volume up|too quiet|deaf|slower|)"
        R"(too fast|so fast)\b)"),
        other(
            R"(\b(volume|quieter|softer|softly|lower|down|(speak|talk|read) (\w+ )?slowly|(so|too|very|rather) loud)\b)");
    if (words.contains(louder)) setting() = true;
    return words.contains(louder) || words.contains(other) ? way : turn<setting>(words);
}

Choice turnSound(QString words) {
    static QRegularExpression const some(
        R"(\b(only|just|when|other|another|different) (the )?(\w+ )?(for|sounds?|noises?|i'?m|i win)\b)");
    static QRegularExpression const wanted(
        R"(^(?!.*\b(stop|don'?t|off|no)\b).*\b(beep|(make|play) (a|some)\b))");
    if (words.contains(some)) {
        if (words.contains(wanted)) sound() = true;
        return L"There are sounds for moves, mistakes and the end of a game, all on or all off.";
    }
    return turnOrAdjust<sound>(words, L"How loud the sounds are is set in your system, not here.");
}
Choice turnSpeech(QString words) {
    return turnOrAdjust<speech>(
        words, L"File, Preference, page \"Speach\" makes my voice louder, softer or slower.");
}

struct Setting {
    wchar_t const *name, *way; // to change it; null: what it is now tells that, too
    Choice (*choose)(QString words);
    wstring (*now)();
    wstring (*refuse)(QString const& words) = nullptr; // empty: it may be had
};

constexpr Setting SETTINGS[]{
    {L"sound", L"say \"Sounds on\" or \"Sounds off\"", turnSound,
     [] { return wstring(sound() ? L"The sounds are on." : L"The sounds are off."); }},
    {L"speech", L"say \"Voice on\" or \"Voice off\"; File, Preference, Speach has other voices", turnSpeech,
     [] { return wstring(speech() ? L"My voice is on." : L"My voice is off."); }},
    {L"animation", L"say \"Animation on\" or \"Animation off\"", turn<animation>,
     [] {
         return wstring(animation() ? L"Pieces slide to their cells."
                                    : L"Pieces stand on their new cells at once.");
     }},
    {L"colours", NAME_A_COLOUR, chooseColours, coloursNow, refusedColours},
    {L"size", nullptr, chooseBoardSize, boardSizeNow},
    {L"time", L"say \"Five minutes each\", \"Ten seconds a move\" or \"No time limit\"", chooseTime, timeNow,
     refusedTime}};

} // namespace

// With a question mark before the words they only ask, and nothing changes; a bare one asks only what it is
// now.
wstring changeSetting(wstring const& nameAndWords) {
    auto const [name, words] = mylb::splitByCommandArgument(nameAndWords);
    auto const setting =
        std::ranges::find_if(SETTINGS, [&](Setting const& each) { return name == each.name; });
    if (setting == std::end(SETTINGS)) return {};
    QString const wish = QString::fromStdWString(words).toLower().replace(QChar(0x2019), "'");
    wstring const refusal = setting->refuse ? setting->refuse(wish) : L"";
    Choice const choice = !refusal.empty()       ? refusal
                          : wish.startsWith('?') ? Choice()
                                                 : setting->choose(wish);
    if (MyEnv::pMe) MyEnv::pMe->refreshControls();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    if (choice) return (choice->empty() ? L"Done." : *choice) + L' ' + setting->now();
    return setting->now() +
           (setting->way && words != L"?" ? L" To change that, " + wstring(setting->way) + L"." : L"");
}

// "White should be at the bottom", which it may be; "turn it round so that Grandpa can be black".
wstring turnBoard(wstring const& words) {
    if (!words.empty() && !words.starts_with(L". ")) return {};
    static QRegularExpression const wish(
        R"(\b(white|black|red)\b.*\b(?:(bottom|below|near\w*)|top|above|far)\b)"),
        player(R"(\b(?:be|plays?|have|take) (?:the )?(white|black|red)\b)"),
        always(R"(\b(after|every|each|automatically|by itself|always)\b)"),
        refusal(R"(\b(stop|don\W?t|leave|stay)\b)");
    QString const told = QString::fromStdWString(words).toLower();
    if (STONE const side = colourCalled(player.match(told).captured(1).toStdWString()); side != STONE_FREE) {
        wstring const name = game().getStoneName(side);
        wstring const players = isPerson(side) ? L"" : runCommand(L"players " + name) + L" ";
        return players + turnBoard(L". " + name + L" below");
    }
    auto const found = wish.match(told);
    if (STONE const side = colourCalled(found.captured(1).toStdWString()); side != STONE_FREE) {
        bool const isBelow = goesUp(*base().m_pBoard, side);
        if (isBelow != found.captured(2).isEmpty()) return game().getStoneName(side) + L" is there already.";
    }
    if (told.contains(refusal))
        return L"It stays as it is: the board never turns by itself, only for \"flip\".";
    if (wstring const reason = nuvik::isOnServer() ? whyNotNow() : L""; !reason.empty()) return reason;
    base().onCommand(base().m_pBoard->m_rowsFromTop ? msg_FROM_BOTTOM : msg_FROM_TOP);
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    return game().m_readsFromTop ? game().m_displayName + L" is always shown from this side."
           : told.contains(always)
               ? L"Done, but only this once: the board doesn't turn by itself. Say \"flip\" after each move."
               : L"Done. You see the board from the other side.";
}

} // namespace chat
