// What can be wrong with the help page that a browser shows.
#pragma once
#include "app/reading/webbrowser.h"
#include "core/diagram/diagram.h"
#include "games/settings.h"

#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QUrlQuery>

#include <algorithm>

inline QString writtenHelp(std::wstring const& name) {
    QFile file(HelpPage::s_folder + '/' + QString::fromStdWString(name) + ".htm");
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

inline bool leadsToPage(QUrl const& link, QString const& html) {
    if (link.path().isEmpty()) return html.contains("name=\"" + link.fragment() + '"');
    std::wstring const name = QFileInfo(link.fileName()).completeBaseName().toStdWString();
    std::wstring const game = QUrlQuery(link).queryItemValue("game", QUrl::FullyDecoded).toStdWString();
    if (BaseGame const* const named = nuvik::findGameByNameOrKey(game); !game.empty())
        return named && HelpPage::nameOf(*named) == name;
    auto const isItsPage = [&](GameSettings const* row) {
        return name == (*row->helpName ? row->helpName : row->key);
    };
    // A page of several games would open with any of them.
    return link.path().endsWith(".htm") && (name == L"prodinfo" || name == L"filter" ||
                                            std::ranges::count_if(settings::MENU_ORDER, isItsPage) == 1);
}

inline QStringList faultsOfHelp(HelpView const& view) {
    QStringList faults = view.page().m_faults;
    auto const each = [](QString const& text, char const* pattern) {
        QStringList found;
        for (auto all = QRegularExpression(pattern).globalMatch(text); all.hasNext();)
            found << all.next().captured(1);
        return found;
    };
    for (QString const& left :
         each(view.toPlainText(), R"((\[\w+\]|[{}\\]|\((/\w+|board|only games|h\d|br|p|li|b)[ )]))"))
        faults << "not filled in: " + left;
    QString const& html = view.page().m_html;
    for (QString const& link : each(html, "href=\"([^\"]*)\""))
        if (!link.startsWith("https://") && !leadsToPage(link, html)) faults << "leads nowhere: " + link;
    for (QString const& source : each(html, "src=\"([^\"]*)\""))
        if (!view.page().m_pictures.contains(source)) faults << "no such picture: " + source;
    for (QString const& words : each(html, "</table>\\s*([^<\\s][^<]{0,20})"))
        faults << "in no paragraph: " + words;
    if (view.document()->size().width() > view.viewport()->width()) faults << "wider than the window";
    return faults;
}
