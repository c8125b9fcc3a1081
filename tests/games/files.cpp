// Game files of other programs, and broken ones.
#include "core/gamefile.h"
#include "program.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>
#include <doctest/doctest.h>

namespace {

class Folder {
public:
    std::wstring write(char const* name, char const* text) const {
        QFile file(m_folder.filePath(name));
        REQUIRE(file.open(QIODevice::WriteOnly));
        file.write(text);
        return file.fileName().toStdWString();
    }

private:
    QTemporaryDir m_folder;
};

} // namespace

TEST_CASE("a file that can't be played leaves the game on the board") {
    Program p;
    Folder const folder;
    p.base.setGameForCode(settings::Breakthrough.code);
    REQUIRE(p.base.movesFromString(L"a2-a3,h7-h6", {}, {}, notation_AN, true));
    struct {
        char const *name, *text;
        wchar_t const* error;
    } const cases[] = {
        {"a.nuvik", "", L"Invalid file"},
        {"b.nuvik", "TYPE=208\n", L"Line : 1 Invalid format"},
        {"c.nuvik", "[GAME]\n[MOVE\n", L"Line : 2 Invalid format"},
        {"d.nuvik", "[GAME]\nTYPE=9999\n[MOVE]\na2-a3\n", L"Invalid game"},
        {"e.nuvik", "[GAME]\nTYPE=120\nROWS=3\nCOLS=3\n",
         L"Invalid file - it has wrong size:3x3 , valid sizes are "},
        {"f.pdn", "[GameType \"99\"]\n\n1. 11-15\n", L"Line : 1 Can find game 99"},
        {"g.nuvik",
         "\x7f"
         "ELF\x02\x01\x01",
         L"Line : 1 Invalid format"},
    };
    for (auto const& [name, text, error] : cases) {
        std::wstring const told = nuvik::loadFile(folder.write(name, text));
        CAPTURE(told);
        CAPTURE(std::string(name));
        CHECK(told.starts_with(error));
        CHECK(p.base.movesToString(false) == L"a2-a3,h7-h6");
    }
    CHECK(nuvik::loadFile(L"/nowhere/x.nuvik").starts_with(L"Can not open file"));
    CHECK(nuvik::saveFile(L"/nowhere/x.nuvik") != L"");
}

TEST_CASE("a move that can't be played ends the game there and is told") {
    Program p;
    Folder const folder;
    CHECK(nuvik::loadFile(folder.write("a.nuvik", "[GAME]\nTYPE=208\nNAME_X=Ann\n[MOVE]\n"
                                                  "a2-a3(why \xC3\xA9),h7-h6@3,\na3-a9,b2-b3\n")) == L"");
    CHECK(p.engine.m_moveNumber == 2);
    CHECK(p.base.m_errorText == L"Invalid move: # 3 a3-a9");
    CHECK(p.engine.m_history[0].comment == L"why \u00e9");
    CHECK(p.engine.m_history[1].duration == 3);
    CHECK(p.board.getPlayerName(STONE_X) == L"Ann");
}
