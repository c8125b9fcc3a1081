#include "app/reading/helppage.h"

#include "app/reading/gamefacts.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "base/color.h"
#include "base/markup.h"
#include "base/messages.h"
#include "base/style.h"
#include "core/diagram/diagram.h"
#include "core/game/sidenames.h"
#include "core/play/xbase.h"
#include "paint/board/diagrampicture.h"
#include "paint/surface/image.h"
#include "paint/surface/qtgraphics.h"

#include <QDir>
#include <QFile>
#include <QRegularExpression>
#include <QUrlQuery>

#include <algorithm>
#include <span>

namespace {

// In heights of the text.
constexpr double LONGEST_LINE = 44, NARROWEST_CAPTION = 10;
constexpr double PICTURE_IN_LINE = 1.3, PICTURE_OF_PIECE = 2, PICTURE_OF_GAME = 3.5;

using Match = QRegularExpressionMatch;

QString replaced(QString const& source, QString const& pattern,
                 std::function<QString(Match const&)> const& by) {
    QString out;
    int done = 0;
    QRegularExpression const expression(pattern, QRegularExpression::DotMatchesEverythingOption);
    for (auto matches = expression.globalMatch(source); matches.hasNext();) {
        Match const match = matches.next();
        out += source.mid(done, match.capturedStart() - done) + by(match);
        done = match.capturedEnd();
    }
    return out + source.mid(done);
}

// The value is only made where the page asks for it.
void fill(QString& html, char const* name, std::function<QString()> const& value) {
    if (QString const macro = QString("[%1]").arg(name); html.contains(macro)) html.replace(macro, value());
}

std::span<BaseGame* const> allGames() { return {BaseGame::m_pGames, size_t(BaseGame::m_totalGames)}; }

QString link(BaseGame const& game) {
    return QString("<a href=\"%1\">%2</a>")
        .arg(HelpPage::addressOf(game), text(game.m_displayName).toHtmlEscaped());
}

// The one that the address names, else the one on the board, else the first whose page it is.
BaseGame const* gameOfPage(QUrl const& address, std::wstring const& name) {
    auto const hasPage = [&](BaseGame const* game) { return game && HelpPage::nameOf(*game) == name; };
    QString const wanted = QUrlQuery(address).queryItemValue("game", QUrl::FullyDecoded);
    BaseGame const* const named = nuvik::findGameByNameOrKey(wanted.toStdWString());
    if (hasPage(named)) return named;
    if (hasPage(XBase::me()->m_pGame)) return XBase::me()->m_pGame;
    auto const games = allGames();
    auto const first = std::ranges::find_if(games, hasPage);
    return first == games.end() ? nullptr : *first;
}

QString withContents(QString const& source) {
    QStringList contents;
    QString html = replaced(source, "<h2>(.*?)</h2>", [&](Match const& heading) {
        QString const title = heading.captured(1), anchor = QString("part%1").arg(contents.size() + 1);
        contents << QString("<a href=\"#%1\">%2</a>").arg(anchor, QString(title).replace(' ', "&nbsp;"));
        return QString("<h2><a name=\"%1\">%2</a></h2>").arg(anchor, title);
    });
    return html.replace("[contents]", contents.join("&nbsp;· "));
}

// Qt gives headings sizes of its own, whatever the style says, and would break a line within "e2-e4".
QString typeset(QString html) {
    return html.replace(QRegularExpression("<(h[1-5])>"), "<p class=\"\\1\">")
        .replace(QRegularExpression("</h[1-5]>"), "</p>")
        .replace(QRegularExpression(R"((?<=\d)-(?=[a-z]?\d))"), "\u2011");
}

} // namespace

std::wstring HelpPage::nameOf(BaseGame const& game) {
    return game.m_helpName.empty() ? game.m_keyName : game.m_helpName;
}

QString HelpPage::addressOf(std::wstring const& name) { return "qrc:///help/" + text(name) + ".htm"; }

QString HelpPage::addressOf(BaseGame const& game) {
    return addressOf(nameOf(game)) + "?game=" + QUrl::toPercentEncoding(text(game.m_displayName));
}

HelpPage::HelpPage(QUrl const& address, Sheet sheet, std::vector<HelpCommand> const& commands)
    : m_sheet(sheet) {
    QString const name = QFileInfo(address.fileName()).completeBaseName();
    m_pGame = gameOfPage(address, name.toStdWString());
    QString written = read(name + ".htm");
    if (written.isEmpty() && !m_pGame) written = read("frame/missing.htm");
    fill(written, "windows", [this] { return windowSections(); });
    written = replaced(forThisGame(withParts(written)), R"(\{([^{}]+)\})",
                       [this](Match const& name) { return picture(name.captured(1), PICTURE_IN_LINE); });

    QString body = m_pGame ? gamePage(written) : written;
    fill(body, "games", [this] { return gameList(); });
    fill(body, "home_folder", [&] { return text(program().m_home).toHtmlEscaped(); });
    fill(body, "ini_file",
         [&] { return text(program().getConfigFile(program().m_iniName)).toHtmlEscaped(); });
    fill(body, "commands", [&] { return commandList(commands); });
    body = withContents(withBoards(body));

    m_html = read("frame/page.htm");
    fill(m_html, "title", [&] { return QRegularExpression("<h1>(.*?)</h1>").match(body).captured(1); });
    fill(m_html, "style", [this] { return styleSheet(); });
    fill(m_html, "body", [&] { return typeset(body); });
}

// ----- texts

QString HelpPage::read(QString const& name) {
    QFile file(s_folder + '/' + name);
    if (file.open(QIODevice::ReadOnly)) return QString::fromUtf8(file.readAll());
    m_faults << "no such file: " + name;
    return {};
}

QString HelpPage::withParts(QString const& html) {
    return replaced(html, R"(\[(\w+)\])", [this](Match const& macro) {
        QString const part = "parts/" + macro.captured(1) + ".htm";
        return QFile::exists(s_folder + '/' + part) ? withParts(read(part)) : macro.captured();
    });
}

QString HelpPage::forThisGame(QString const& html) {
    return replaced(html, R"(\(only games=([^()]*)\)(.*?)\(/only\))", [this](Match const& only) {
        bool isMeant = false;
        for (QString const& name : only.captured(1).split(';')) {
            BaseGame const* const game = nuvik::findGameByNameOrKey(name.simplified().toStdWString());
            if (!game) m_faults << "no such game: " + name;
            isMeant |= game == m_pGame;
        }
        return isMeant ? only.captured(2) : QString();
    });
}

QString HelpPage::gamePage(QString const& written) {
    BaseGame const& game = *m_pGame;
    QString html = read("frame/game.htm");
    fill(html, "written", [&] { return written; });
    fill(html, "picture", [&] { return picture(text(mylb::getIcon(game.m_nameCode)), PICTURE_OF_GAME); });
    fill(html, "goal", [&] { return ruleText(game.m_goalKey); });
    fill(html, "rules", [&] { return ruleText(game.m_rulesKey); });
    // The frame has a heading of its own for it.
    fill(html, "history",
         [&] { return ruleText(game.m_historyKey).remove(QRegularExpression("^<h2>.*?</h2>")); });
    fill(html, "other_games", [this] { return otherGames(); });
    fill(html, "facts", [&] {
        QString rows;
        for (auto const& [subject, choices] : nuvik::factsOf(game))
            rows += QString("<tr><td class=\"subject\">%1</td><td>%2</td></tr>")
                        .arg(subject.toHtmlEscaped(), choices.join("\u00A0· ").toHtmlEscaped());
        return rows;
    });
    html = text(nuvik::inSeenColours(game, html.toStdWString()));
    return html.replace("[game]", text(game.m_displayName).toHtmlEscaped());
}

// Its headings stand one step below the game's name.
QString HelpPage::ruleText(std::wstring const& key) {
    std::wstring const source = mylb::getText(key);
    if (source.empty() || source == key) m_faults << "no such text: " + text(key);
    QString const html =
        text(mylb::myTextToHTML(text(source).toHtmlEscaped().toStdWString(), [this](auto& name) {
            return picture(text(name), PICTURE_OF_PIECE).toStdWString();
        }));
    return replaced(html, "<(/?)h([1-4])>",
                    [](Match const& tag) {
                        return QString("<%1h%2>").arg(tag.captured(1)).arg(tag.captured(2).toInt() + 1);
                    })
        .trimmed();
}

QString HelpPage::otherGames() const {
    QStringList links;
    for (BaseGame const* const game : allGames())
        if (game != m_pGame && nameOf(*game) == nameOf(*m_pGame)) links << link(*game);
    return links.isEmpty() ? QString() : "<p>Of the same family: " + links.join(", ") + ".</p>";
}

QString HelpPage::gameList() {
    QString html;
    for (GameCategory const& group : XBase::me()->m_groups) {
        QStringList links;
        for (BaseGame const* const game : group.m_games) links << link(*game);
        if (!links.isEmpty())
            html +=
                "<h3>" + text(mylb::getMessage(group.m_titleCode)) + "</h3><p>" + links.join(", ") + "</p>";
    }
    return html;
}

QString HelpPage::commandList(std::vector<HelpCommand> const& commands) {
    QString rows;
    for (auto const& [icon, name, keys, tip] : commands)
        rows += QString("<tr><td>%1</td><td><b>%2</b></td><td>%3</td><td>%4</td></tr>")
                    .arg(picture(icon, PICTURE_IN_LINE), name.toHtmlEscaped(), keys.toHtmlEscaped(),
                         tip.toHtmlEscaped());
    return rows;
}

QString HelpPage::windowSections() {
    QString html;
    for (QString const& name : QDir(s_folder + "/windows").entryList(QDir::Files, QDir::Name))
        html += read("windows/" + name);
    return html;
}

// The page lies on the scheme's card, as the small boards do.
QString HelpPage::styleSheet() {
    mylb::BaseRGB const card = mylb::meanColor(g_curStyle->card), letters = g_curStyle->textColor;
    QString css = replaced(read("frame/style.css"), R"(([\d.]+)em\b)", [this](Match const& size) {
        return QString("%1px").arg(
            qRound(size.captured(1).toDouble() * m_sheet.textHeight)); // Qt knows no "em"
    });
    return css.replace("[margin]", QString::number((m_sheet.width - lineWidth()) / 2))
        .replace("[card]", toQColor(card).name())
        .replace("[letters]", toQColor(letters).name())
        .replace("[pale]", toQColor(mylb::mix(letters, card, 0.25)).name())
        .replace("[link]", toQColor(g_curStyle->linkColor).name());
}

// ----- pictures

// Boards that follow each other are laid out together. A text that goes on behind them begins a paragraph.
QString HelpPage::withBoards(QString const& html) {
    QString const board = R"((\(board\b[^()]*\))(.*?)\(/board\)\s*)";
    QString const wordsBehind = R"((?=(?<words>[^<]|<(?:a|b|i|img)\b)?))";
    return replaced(html, "(?:<p>\\s*)?((?:" + board + ")+)" + wordsBehind, [&](Match const& run) {
        std::vector<Figure> figures;
        replaced(run.captured(1), board, [&](Match const& one) {
            figures.push_back(paintBoard(one.captured(1).simplified(), one.captured(2).trimmed()));
            return QString();
        });
        return layOut(figures) + (run.captured("words").isEmpty() ? "" : "<p>");
    });
}

HelpPage::Figure HelpPage::paintBoard(QString const& tag, QString const& caption) {
    auto const paint = [&](int textHeight) {
        return paintDiagram(tag.toStdWString(), m_pGame, textHeight, m_sheet.pixelRatio);
    };
    DiagramPicture diagram = paint(m_sheet.textHeight);
    int const widest = lineWidth() - m_sheet.textHeight;
    if (int const width = diagram.size().width(); width > widest)
        diagram = paint(std::max(m_sheet.textHeight * widest / width, 1));
    if (diagram.fault.empty()) return {keep(diagram.image), caption, diagram.size().width()};
    m_faults << tag + ": " + text(diagram.fault);
    return {{}, caption, 0};
}

// Two stand side by side above their captions; one alone has its caption beside it, where there is room.
QString HelpPage::layOut(std::vector<Figure> const& figures) const {
    QString html;
    int const gap = m_sheet.textHeight;
    auto const fitsHalf = [&](size_t i) {
        return i < figures.size() && figures[i].width + gap <= lineWidth() / 2;
    };
    for (size_t i = 0; i < figures.size(); ++i) {
        Figure const& one = figures[i];
        html += "<table class=\"boards\" width=\"100%\"><tr>";
        if (fitsHalf(i) && fitsHalf(i + 1)) {
            Figure const& other = figures[++i];
            QString const cell = "<td class=\"board\" width=\"50%\" align=\"center\">%1</td>";
            QString const words = "<td class=\"below\" align=\"center\">%1</td>";
            html += cell.arg(one.picture) + cell.arg(other.picture) + "</tr><tr>" + words.arg(one.caption) +
                    words.arg(other.caption);
        } else if (lineWidth() - one.width >= NARROWEST_CAPTION * gap) {
            html += QString("<td class=\"board\" width=\"%1\">").arg(one.width) + one.picture +
                    "</td><td class=\"beside\">" + one.caption + "</td>";
        } else {
            html += "<td class=\"board\">" + one.picture + "</td></tr><tr><td class=\"below\">" +
                    one.caption + "</td>";
        }
        html += "</tr></table>";
    }
    return html;
}

QString HelpPage::picture(QString const& name, double lines) {
    auto const* const known =
        dynamic_cast<MyImage const*>(mylb::MyBaseImage::findMyImage(name.toStdWString()));
    QImage const image = known ? known->image() : QImage(":/images/" + name);
    if (image.isNull()) {
        m_faults << "no such picture: " + name;
        return {};
    }
    int const height = qRound(lines * m_sheet.textHeight);
    QImage scaled = image.scaledToHeight(qRound(height * m_sheet.pixelRatio), Qt::SmoothTransformation);
    scaled.setDevicePixelRatio(m_sheet.pixelRatio);
    return keep(scaled);
}

QString HelpPage::keep(QImage const& image) {
    QString const source = QString("picture:%1").arg(m_pictures.size());
    m_pictures[source] = QPixmap::fromImage(image);
    QSize const size = image.size() / image.devicePixelRatio();
    return QString("<img src=\"%1\" width=\"%2\" height=\"%3\">")
        .arg(source)
        .arg(size.width())
        .arg(size.height());
}

int HelpPage::lineWidth() const {
    return std::min(m_sheet.width - 2 * m_sheet.textHeight, int(LONGEST_LINE * m_sheet.textHeight));
}
