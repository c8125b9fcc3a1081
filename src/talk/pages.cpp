#include "talk/pages.h"

#include "base/markup.h"
#include "base/text.h"
#include "core/play/xbase.h"
#include "talk/answer.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t SHORT_TEXT = 330;

wstring withHelp(BaseGame const& game, wstring const& text) {
    return game.m_displayName + L": " + text + NEW_LINE + helpLink(game);
}

// It ends with the first line that makes it long enough.
wstring quoted(BaseGame const& game, wstring const& text) {
    return withHelp(game, text.substr(0, text.find(NEW_LINE, SHORT_TEXT)));
}

// As far as it needs no picture.
wstring firstPart(wstring const& pageKey) {
    wstring const page = mylb::getText(pageKey);
    return plainText(page.substr(0, std::min(page.find(L"(board"), page.find(L"(h2)"))));
}

// Its title and its boards left out.
QString wordsOfPage(wstring const& key) {
    static QRegularExpression const unseen(R"(\(h1\).*?\(/h1\)|\(board.*?\(/board\))");
    return QString::fromStdWString(mylb::getText(key)).simplified().remove(unseen);
}

// A heading belongs to the paragraph below it.
QStringList paragraphsOf(QString const& page) {
    static QRegularExpression const end(R"((?<!\(/h2\))\(p\)|(?=\(h2\)))");
    return page.split(end);
}

// Forms of expressions; %1 is a word.
constexpr char const* SECTION_ON = R"(\(h2\)(?:%1)s?\(/h2\)(.*?)(?:\(h2\)|$))";
constexpr char const* LINE_WITH_BOLD = R"(.*\((?:p|br)\)(.*?\(b\)(?:%1)\(/b\).*?)(?:\((?:p|br)\)|$))";
constexpr char const* INFLECTED = R"(\b(?:%1)(?:s|es|d|n|ed|ing)?\b)";

QRegularExpression expression(char const* form, std::vector<wstring> const& anyOf) {
    QStringList words;
    for (wstring const& word : anyOf)
        words << QRegularExpression::escape(QString::fromStdWString(word).replace('_', ' '));
    return QRegularExpression(QString(form).arg(words.join('|')), QRegularExpression::CaseInsensitiveOption);
}

QString passageIn(QString const& page, std::vector<wstring> const& words) {
    for (char const* const form : {SECTION_ON, LINE_WITH_BOLD})
        if (auto const found = expression(form, words).match(page); found.hasMatch())
            return found.captured(1);
    return paragraphsOf(page).filter(expression(INFLECTED, words)).join("(p)");
}

} // namespace

wstring helpLink(BaseGame const& game) {
    return wstring(L"More in the help: ") + HELP_LINK + game.m_displayName + HELP_LINK;
}

// They begin with the aim; what to do in a puzzle is told by its goal alone.
wstring rulesOf(BaseGame const& game) {
    wstring const goal = firstPart(game.m_goalKey);
    return withHelp(game, (game.m_isPuzzle ? goal : goal.substr(0, goal.find(NEW_LINE))) + NEW_LINE +
                              plainText(mylb::getText(game.m_rulesKey)));
}

wstring beginningOf(BaseGame const& game, wstring const& pageKey) {
    wstring const text = firstPart(pageKey);
    return quoted(game, text.empty() ? plainText(mylb::getText(pageKey)) : text);
}

wstring passageOn(BaseGame const& game, std::vector<wstring> const& words) {
    for (wstring const& key : {game.m_rulesKey, game.m_goalKey})
        if (QString const passage = passageIn(wordsOfPage(key), words); !passage.isEmpty())
            return quoted(game, plainText(passage.toStdWString()));
    return {};
}

wstring plainText(wstring const& page) {
    static QRegularExpression const unseen(R"(<h1>.*?</h1>|\(board.*?\(/board\))"),
        lineEnds(R"((\s*<(p|br|li|hr|/?h\d|tr)>)+\s*)"), tags("</?[a-z]+>");
    QString text = QString::fromStdWString(mylb::myTextToHTML(XBase::me()->decode(page))).simplified();
    text.remove(unseen).replace(lineEnds, QString(QChar(NEW_LINE))).remove(tags).replace("&nbsp;", " ");
    return text.trimmed().toStdWString();
}

} // namespace chat
