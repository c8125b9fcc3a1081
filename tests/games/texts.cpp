// No text is missing: neither a game's, nor one that the code asks for by its key.
#include "base/messages.h"
#include "program.h"
#include "projectfiles.h"
#include "wide.h"

#include <QDirIterator>
#include <QRegularExpression>

TEST_CASE(
    "every game of the menus is built, and has its rule texts, its help page and its place in the README") {
    Program p;
    CHECK(p.games.size() == std::size(settings::MENU_ORDER));
    QString const readme = contentOf(inProject("README.md"));
    for (auto const& game : p.games) {
        CAPTURE(game->m_displayName);
        for (std::wstring const& key : {game->m_goalKey, game->m_rulesKey, game->m_historyKey})
            CHECK_FALSE(mylb::getText(key).empty());
        std::wstring const page = game->m_helpName.empty() ? game->m_keyName : game->m_helpName;
        // "White's men" are the men that the board shows, whatever their colour.
        bool const hasOneLook = game->m_sideNaming != pieces_STONES &&
                                game->m_sideNaming != pieces_DRAUGHTS && game->m_sideNaming != pieces_TOWERS;
        QString const text = contentOf(":/help/" + QString::fromStdWString(page) + ".htm") +
                             QString::fromStdWString(mylb::getText(game->m_rulesKey));
        CHECK((hasOneLook || !text.contains(QRegularExpression(R"(\b(white|black)\b)"))));
        CHECK(readme.contains(QString::fromStdWString(game->m_displayName)));
    }
}

TEST_CASE("every key that the code names has a text") {
    constexpr char const* ASKED = R"key((?:getText|refuseSetup)\(L"([^"]+)"\))key";
    // The games also answer with keys: of faults in a set-up, and of reasons to refuse a move.
    constexpr char const* ANSWERED = R"key((?:return|\?|:)\s+L"([a-z0-9]+_[a-z0-9_]+)")key";
    constexpr char const* ANY = R"key(L"([a-z0-9]+_[a-z0-9_]+)")key";
    std::pair<char const*, char const*> const PLACES[] = {{"src/", ASKED},
                                                          {"src/games/", ANSWERED},
                                                          {"src/engines/", ANY},
                                                          {"src/app/engines/", ANY},
                                                          {"src/core/board/", ANY},
                                                          {"src/core/play/endreason.", ANY},
                                                          {"src/core/play/boardinput.", ANY}};
    for (auto const& [place, form] : PLACES) {
        std::string const where = place;
        CAPTURE(where);
        QRegularExpression const pattern(form);
        int found = 0;
        for (QDirIterator file(inProject("src"), {"*.cpp", "*.h"}, QDir::Files, QDirIterator::Subdirectories);
             file.hasNext();) {
            if (!file.next().startsWith(inProject(place))) continue;
            for (auto matches = pattern.globalMatch(contentOf(file.filePath())); matches.hasNext(); ++found) {
                std::wstring const key = matches.next().captured(1).toStdWString();
                CAPTURE(key);
                CHECK_FALSE(mylb::getText(key).empty());
            }
        }
        CHECK(found > 0);
    }
}
