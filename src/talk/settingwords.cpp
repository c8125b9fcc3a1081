#include "talk/settingwords.h"

#include "base/style.h"
#include "base/text.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/namedcells.h"
#include "talk/namedsides.h"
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
constexpr wchar_t const* NAME_ONE =
    L"name one for the board: yellow, green, orange, blue, white, brown or dark. The pieces change with it";
constexpr Scheme SCHEMES[]{{L"Desert", "desert|yellow|sand|default|original|standard|usual"},
                           {L"Forest", "forest|green"},
                           {L"Orange", "orange"},
                           {L"Sea", "sea|blue"},
                           {L"Snow", "snow|white|lighter|brighter"},
                           {L"Wood", "wood|wooden|brown"},
                           {L"Night", "night|dark|darker"}};

Choice chooseColours(QString words) {
    static QRegularExpression const isNoWish(
        R"(\b(too|less|awful|hurts?|hurting|hate|ugly|don't|doesn't|not|dull|boring|hard|hardly|can't|looks|)"
        R"(pieces|men|discs|stones|ones|than|red)\b)"),
        another(R"(\b(another|other|different|new|next|change)\b)"),
        present(R"(\b(this|that|is)\b)"), // "This brown is dull"
        unknown(R"(\b(red|pink|purple|violet|grey|gray|black|gold|golden|silver|turquoise)\b)");
    words.replace("too dark", "lighter").replace("too bright", "darker");
    int const now = int(getStyleIndex()), count = std::size(SCHEMES);
    std::vector<int> named;
    for (int i = 0; i < count; ++i)
        if (words.contains(QRegularExpression(QString("\\b(%1)\\b").arg(SCHEMES[i].words))))
            named.push_back(i);
    if (words.contains(another) && (named.empty() || words.contains(present))) {
        selectStyle(now + 1 < count ? now + 1 : 0);
        return L"Done. Say it again for the next ones, or name a colour.";
    }
    if (named.empty() && words.contains(unknown))
        return L"There is no such colour, but you can " + (NAME_ONE + wstring(L"."));
    if (named.size() != 1 || words.contains(isNoWish)) return {};
    selectStyle(named[0]);
    return L"";
}

wstring coloursNow() {
    size_t const now = getStyleIndex();
    return now < std::size(SCHEMES) ? L"The colours are those of " + inQuotes(SCHEMES[now].name) + L"."
                                    : L"The colours are your own.";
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
    {L"colours", NAME_ONE, chooseColours, coloursNow},
    {L"size", nullptr, chooseBoardSize, boardSizeNow},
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
