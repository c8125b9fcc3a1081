#include "talk/hints.h"

#include "core/game/basegame.h"
#include "talk/answer.h"
#include "talk/pages.h"

#include <QFile>
#include <QRegularExpression>

namespace chat {

std::wstring hintOn(BaseGame const& game) {
    static QRegularExpression const list("<h2>Three hints</h2>(.*?)</ol>",
                                         QRegularExpression::DotMatchesEverythingOption);
    static int next = 0;
    std::wstring const& name = game.m_helpName.empty() ? game.m_keyName : game.m_helpName;
    QFile page(QString(":/help/%1.htm").arg(QString::fromStdWString(name)));
    if (!page.open(QIODevice::ReadOnly)) return {};
    QStringList const hints = list.match(QString::fromUtf8(page.readAll())).captured(1).split("<li>").mid(1);
    if (hints.isEmpty()) return {};
    return plainText(hints[next++ % hints.size()].toStdWString()) + NEW_LINE + helpLink(game);
}

} // namespace chat
