#include "talk/colourwords.h"

#include "base/style.h"
#include "talk/answer.h"

#include <QRegularExpression>

#include <iterator>
#include <set>

using std::wstring;

namespace chat {

namespace {

enum { DESERT, FOREST, ORANGE, SEA, SNOW, WOOD, NIGHT, SCHEMES_TOTAL }; // as getStyleIndex() counts

struct Scheme {
    wchar_t const* name;
    char const* words;
};
constexpr Scheme SCHEMES[]{{L"Desert", "desert|yellow|sand"}, {L"Forest", "forest|green"},
                           {L"Orange", "orange|warm"},        {L"Sea", "sea|blue"},
                           {L"Snow", "snow|white"},           {L"Wood", "wood|wooden|brown"},
                           {L"Night", "night|dark|evening"}};
static_assert(std::size(SCHEMES) == SCHEMES_TOTAL);

int formerScheme = DESERT;

wstring choose(int scheme, wstring const& remark = {}) {
    int const now = getStyleIndex();
    if (now == scheme) return L"They are so already.";
    formerScheme = now;
    selectStyle(scheme);
    return remark;
}

} // namespace

wstring refusedColours(QString const& words) {
    static std::pair<QRegularExpression, wchar_t const*> const missing[]{
        {QRegularExpression(R"(\blines?\b)"),
         L"The lines can't be changed, but they are easier to see on another board."},
        {QRegularExpression(R"(\b(3d|3-d|three dimensions)\b)"), L"The board is flat, there is none in 3D."},
        {QRegularExpression(R"(\b(numbers?|digits?|flags?|the \d)\b)"),
         L"Numbers and flags keep their colours, but another board may show them better: say \"Make the "
         L"board white\"."},
        {QRegularExpression(
             R"(\b(blue|red|pink|orange|green|yellow|purple) (pieces|men|discs|stones)\b|)"
             R"(\b(pieces|men|discs|stones)\b.*\b(be|in) (blue|red|pink|orange|green|yellow)\b)"),
         L"The pieces have no colours of their own to choose, they change with the board."}};
    for (auto const& [wish, answer] : missing)
        if (words.contains(wish)) return answer;
    return {};
}

namespace {

// "I can't see the black ones", "it's too bright": the scheme that helps; -1: nothing of that kind is said.
int schemeAgainst(QString const& words) {
    static QRegularExpression const unseen(
        R"(\b(contrast|colou?r-? ?blind|apart|distinguish|alike|look the same|melt|pale|visible|hardly|hard to|see)\b|)"
        R"(\bcan('?t|not) tell\b)"),
        white(R"(\b(white|light)\b)"), black(R"(\b(black|dark)\b)");
    static std::pair<QRegularExpression, int> const wishes[]{
        {QRegularExpression(R"(\b((too|so|very|rather) dark|lighter|brighter|paler|softer)\b)"), SNOW},
        {QRegularExpression(
             R"(\b(too bright|darker|dim|dimmer|glar\w+|lights down|(colou?rs|it|eyes) hurts?|)"
             R"(dark (mode|theme))\b)"),
         NIGHT},
        {QRegularExpression(R"(\b(usual|normal|default|original|standard)\b)"), DESERT}};
    for (auto const& [wish, scheme] : wishes)
        if (words.contains(wish)) return scheme;
    if (!words.contains(unseen)) return -1;
    if (words.contains(white) != words.contains(black)) return words.contains(white) ? NIGHT : SNOW;
    return getStyleIndex() == WOOD ? SEA : WOOD; // their squares differ most
}

bool isUnwanted(QString const& clause) {
    static QRegularExpression const complaint(
        R"(\b(too|less|so|very|awful|hurt|hurts|hurting|kill\w*|hate|ugly|horrible|depressing|dreary|gloomy|drab|don'?t|doesn'?t|not|no|dull|)"
        R"(boring|tires?|gone|looks|look (the same|alike)|identical|hard|hardly|see|tell|melt|pale|contrast|instead of|rather than|)"
        R"(than|change the(?! (colou?r|board|squares)))\b)");
    return clause.contains(complaint);
}

struct Named {
    int wanted = -1;
    bool isUnknown = false;
    std::set<int> unwanted;
};

// "Not that green, a blue one"
Named schemesNamedIn(QString words) {
    static QRegularExpression const shades(R"(\b(dark|light) (?=squares|green|blue|brown))"),
        ends(R"([,.;:!?]|\b(but|so(?! dark| bright| pale))\b|(?=\b(instead of|rather than|than)\b))"),
        unknown(R"(\b(red|pink|purple|violet|grey|gray|black|gold|golden|silver|turquoise)\b)");
    Named named;
    for (QString const& clause : words.remove(shades).split(ends, Qt::SkipEmptyParts)) {
        int last = -1; // "make the green blue"
        for (int i = 0; i < SCHEMES_TOTAL; ++i) {
            int const at =
                clause.lastIndexOf(QRegularExpression(QString("\\b(%1)\\b").arg(SCHEMES[i].words)));
            if (at >= 0 && isUnwanted(clause)) named.unwanted.insert(i);
            if (at <= last || isUnwanted(clause)) continue;
            last = at;
            named.wanted = i;
        }
        named.isUnknown |= clause.contains(unknown) && !isUnwanted(clause);
    }
    return named;
}

} // namespace

std::optional<wstring> chooseColours(QString words) {
    static QRegularExpression const former(
        R"(\b(back|undo|(old|former|previous|last) (colou?rs|ones?|look)|before|yesterday)\b)"),
        another(R"(\b(another|other|different|new|next|change|nicer|pretty|prettier|cheerful)\b)");
    Named const named = schemesNamedIn(words);
    if (named.wanted >= 0)
        return choose(named.wanted,
                      named.isUnknown ? L"I don't have all these colours, but here is one of them." : L"");
    if (named.isUnknown) return L"There is no such colour, but you can " + (NAME_A_COLOUR + wstring(L"."));
    if (words.contains(former))
        return choose(named.unwanted.contains(formerScheme) ? int(DESERT) : formerScheme);
    if (int const scheme = schemeAgainst(words); scheme >= 0)
        return choose(scheme != getStyleIndex() ? scheme
                      : scheme == SNOW          ? DESERT
                                                : WOOD,
                      L"Is that better? If not, name a colour.");
    if (!words.contains(another) && !isUnwanted(words)) return {};
    int next = getStyleIndex();
    do next = next + 1 < SCHEMES_TOTAL ? next + 1 : DESERT;
    while (named.unwanted.contains(next));
    return choose(next, L"Done. Say \"Other colours\" for the next ones, or name a colour.");
}

wstring coloursNow() {
    size_t const now = getStyleIndex();
    return now < std::size(SCHEMES) ? L"The colours are those of " + inQuotes(SCHEMES[now].name) + L"."
                                    : L"The colours are your own.";
}

} // namespace chat
