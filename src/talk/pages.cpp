#include "talk/pages.h"

#include "base/markup.h"
#include "base/messages.h"
#include "base/text.h"
#include "core/game/sidenames.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/nearest.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t SHORT_TEXT = 330;

wstring withHelp(BaseGame const& game, wstring const& text) {
    return game.m_displayName + L": " + nuvik::inSeenColours(game, text) + NEW_LINE + helpLink(game);
}

// As far as it needs no picture.
wstring firstPart(wstring const& pageKey) {
    wstring const page = mylb::getText(pageKey);
    return plainText(page.substr(0, std::min(page.find(L"(board"), page.find(L"(h2)"))));
}

// A heading belongs to the paragraph below it, and a list is one.
QStringList paragraphsOf(wstring const& pageKey) {
    static QRegularExpression const unseen(R"(\(h1\).*?\(/h1\)|\(board.*?\(/board\))"),
        end(R"((?<!\(/h2\))\(p\)|\(br\)(?! ?\(li\))|(?=\(h2\)))");
    QString const page = QString::fromStdWString(mylb::getText(pageKey)).simplified().remove(unseen);
    return page.split(end, Qt::SkipEmptyParts);
}

} // namespace

wstring helpLink(BaseGame const& game) {
    return wstring(L"More in the help: ") + HELP_LINK + game.m_displayName + HELP_LINK;
}

// What to do in a puzzle is told by its goal.
wstring rulesOf(BaseGame const& game) {
    wstring const rules = plainText(mylb::getText(game.m_rulesKey));
    return withHelp(game, game.m_isPuzzle ? firstPart(game.m_goalKey) + NEW_LINE + rules : rules);
}

// It ends with the first line that makes it long enough.
wstring beginningOf(BaseGame const& game, wstring const& pageKey) {
    wstring text = firstPart(pageKey);
    if (text.empty()) text = plainText(mylb::getText(pageKey));
    return withHelp(game, text.substr(0, text.find(NEW_LINE, SHORT_TEXT)));
}

// What a paragraph is about stands at its beginning; a long one has many words, but speaks less of each.
wstring passageOn(BaseGame const& game, MyWord const& words, WordCounts const& said, double share) {
    constexpr double OPENS_WITH_IT = 2, LONG = 1000; // letters
    NearestText texts;
    std::vector<wstring> plain;
    std::vector<double> weights;
    for (QString const& paragraph : paragraphsOf(game.m_rulesKey) + paragraphsOf(game.m_goalKey)) {
        plain.push_back(plainText(paragraph.toStdWString()));
        Keys const keys = keysOf(words.wordsOf(plain.back()));
        texts.add(words.countsOf(keys));
        auto const opening =
            std::ranges::find_if(keys, [&](wstring const& key) { return tells(words.countsOf({key})); });
        bool const opensWithIt =
            opening != keys.end() && said.contains(words.countsOf({*opening}).begin()->first);
        weights.push_back((opensWithIt ? OPENS_WITH_IT : 1) * LONG / (LONG + double(plain.back().size())));
    }
    auto const found = texts.find(said, [&](int text) { return weights[text]; });
    return found.share < share ? wstring() : withHelp(game, plain[found.text]);
}

wstring plainText(wstring const& page) {
    static QRegularExpression const unseen(R"(<h1>.*?</h1>|\(board.*?\(/board\))"),
        lineEnds(R"((\s*<(p|br|li|ol|hr|/?h\d|tr)>)+\s*)"), tags("</?[a-z]+>");
    QString text = QString::fromStdWString(mylb::myTextToHTML(XBase::me()->decode(page))).simplified();
    text.remove(unseen).replace(lineEnds, QString(QChar(NEW_LINE))).remove(tags).replace("&nbsp;", " ");
    return text.trimmed().toStdWString();
}

} // namespace chat
