#include "talk/openings.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/facts.h"
#include "talk/onboard.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t OPENINGS_LISTED = 4;
constexpr int SHORTEST_NAME = 4;

// Small words with blanks around them.
QString plain(QString text) {
    static QRegularExpression const apostrophe(R"(['\x{2019}])"), sign(R"([^\w]+)");
    return ' ' + text.toLower().remove(apostrophe).replace(sign, " ").trimmed() + ' ';
}

// "Sicilian Defence" is called "the Sicilian".
QString shortName(QString const& name) {
    static QRegularExpression const kind(
        " (defence|opening|attack|variation|game|system|gambit|accepted|declined) $");
    QString shorter = plain(name);
    while (shorter.contains(kind) && !shorter.endsWith("s gambit ")) shorter.replace(kind, " ");
    return shorter;
}

} // namespace

wstring book(BaseGame const& game) {
    return (chat::game().isOpenings() ? L"I have an opening book of " : L"I have no opening book of ") +
           game.m_displayName + L".";
}

wstring openingOnBoard(BaseGame const& game) {
    if (!chat::game().isOpenings()) return L"I have no book of openings for " + game.m_displayName + L".";
    if (XBase::me()->m_engine.m_moveNumber == 0) return fact(L"last_move");
    std::vector<wstring> names;
    for (Opening& line : chat::game().m_vecOpenings) {
        wstring const name = line.name.substr(0, line.name.find(L','));
        if (std::ranges::count(names, name) == 0 && line.isMatch()) names.push_back(name);
    }
    if (names.empty()) return L"My book has no such opening.";
    return (names.size() == 1 ? L"By my book this is: " : L"By my book this can become: ") +
           listOf(names, OPENINGS_LISTED) + L".";
}

wstring openingNamedIn(BaseGame const&, wstring const& question) {
    static QStringList const notAlone{"classical", "exchange", "modern", "advance",    "open",
                                      "closed",    "quiet",    "short",  "positional", "main line"};
    if (!chat::game().isOpenings()) return {};
    QString asked = plain(QString::fromStdWString(question));
    asked.replace(" spanish ", " ruy lopez ").replace(" russian ", " petrovs "); // their other names
    QString name;
    QStringList shared; // moves
    for (Opening const& line : chat::game().m_vecOpenings)
        for (QString const& part : QString::fromStdWString(line.name).split(", ")) {
            QString const called = shortName(part), known = shortName(name);
            bool const isAsked = called.trimmed().size() >= SHORTEST_NAME && asked.contains(called) &&
                                 !notAlone.contains(called.trimmed());
            if (!isAsked || called.size() < known.size()) continue;
            QStringList const moves = QString::fromStdWString(line.moves).split(',');
            if (called != known) {
                name = part;
                shared = moves;
            }
            auto const ends = std::ranges::mismatch(shared, moves);
            shared.erase(ends.in1, shared.end());
        }
    return name.isEmpty() ? L"" : (name + ": " + shared.join(", ") + '.').toStdWString();
}

} // namespace chat
