// A page of the help, filled in for the browser: what the program knows is never written into a page.
//
// resources/help/<key>.htm is what is written for a game: plain HTML in UTF-8, without <html> and <body>. The
// frame (frame/game.htm) puts the game's picture, name, goal and rules before it, and its sizes, options,
// levels and history behind it. Beside <h2>, <h3>, <p>, <b>, <i>, <ul>, <ol> and <li> a page may hold:
//
//   (board ...)Caption(/board)   a small board, as core/diagram/diagram.h tells; between paragraphs
//   {advise.png}                 a picture, as high as the line
//   [game]                       the game's name
//   [moving]                     the text of parts/moving.htm: what several pages have to say is said once
//   <a href="chess.htm">         another page
//   <a href="poddavki.htm?game=Pool giveaway">   one game of a shared page
//   (only games=Cam; Camette)...(/only)          for these games of a shared page, named as in the menu
//
// A page that is no game's ("prodinfo") has a plain frame, and may ask for [commands], [games],
// [home_folder], [ini_file] and [windows]: the files of windows/, in the order of their names. Every <h2>
// stands in the page's [contents].
#pragma once

#include <QMap>
#include <QPixmap>
#include <QStringList>

#include <string>
#include <vector>

class BaseGame;
class QUrl;

struct HelpCommand {
    QString icon, name, keys, tip;
};

class HelpPage {
public:
    struct Sheet {
        int textHeight = 16; // in pixels, like the width
        int width = 720;
        double pixelRatio = 1;

        bool operator==(Sheet const&) const = default;
    };

    static inline QString s_folder = ":/help";

    static std::wstring nameOf(BaseGame const&);
    static QString addressOf(std::wstring const& name);
    static QString addressOf(BaseGame const&);

    HelpPage() = default;
    // For the window's thread, also while the computer thinks.
    HelpPage(QUrl const&, Sheet, std::vector<HelpCommand> const&);

    QString m_html;
    QMap<QString, QPixmap> m_pictures; // by their "src"
    QStringList m_faults;              // what could not be filled in

private:
    struct Figure {
        QString picture, caption;
        int width;
    };

    QString read(QString const& name);
    QString withParts(QString const& html);
    QString forThisGame(QString const& html);
    QString gamePage(QString const& written);
    QString ruleText(std::wstring const& key);
    QString otherGames() const;
    QString gameList();
    QString commandList(std::vector<HelpCommand> const&);
    QString windowSections();
    QString styleSheet();

    QString withBoards(QString const& html);
    Figure paintBoard(QString const& tag, QString const& caption);
    QString layOut(std::vector<Figure> const&) const;
    QString picture(QString const& name, double lines);
    QString keep(QImage const&);
    int lineWidth() const;

    Sheet m_sheet;
    BaseGame const* m_pGame = nullptr; // whose page it is
};
