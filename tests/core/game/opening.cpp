#include "core/game/opening.h"
#include "base/files.h"
#include "core/testgame.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <QTemporaryDir>

namespace {

GameSettings symmetric() {
    GameSettings settings = square(8, 8);
    settings.mirrorRows = settings.mirrorCols = settings.transpose = true;
    settings.moveKind = kind_MOVE;
    return settings;
}

void playAll(Table& table, std::wstring const& moves) {
    table.engine.startNewGame();
    for (std::wstring const& text : mylb::splitByWords(moves, L",")) {
        if (text.empty()) continue;
        XMove move;
        REQUIRE(table.board.fromString(text, notation_AN, move));
        table.engine.doMove(mtype_PERMANENT, table.board.cell(move.to), table.board.cell(move.from));
    }
}

} // namespace

TEST_CASE("a line of the book is followed on every side of a symmetric board") {
    Table table(symmetric());
    table.game.m_legal = {{0, 1}};
    Opening& line = Opening::add(table.game, L"Line", L"a1-b2, c1-d3, e1-f3");
    struct {
        wchar_t const *played, *next; // empty: no match
    } const cases[] = {
        {L"", L"a1-b2"},
        {L"a1-b2,c1-d3", L"e1-f3"},
        {L"a8-b7,c8-d6", L"e8-f6"},
        {L"h1-g2,f1-e3", L"d1-c3"},
        {L"a1-b2,a3-c4", L"a5-c6"}, // the first move fits two ways, the second tells them apart
        {L"a1-b2,c8-d6", L""},
        {L"a1-b2,c1-d3,e1-f3", L""},
    };
    for (auto const& c : cases) {
        CAPTURE(c.played);
        playAll(table, c.played);
        bool const match = line.isMatch();
        CHECK(match == (*c.next != 0));
        std::wstring next;
        if (match) table.board.toString(next, notation_AN, line.nextMove, L'-');
        CHECK(next == c.next);
    }
}

TEST_CASE("a book is read, and written so that it can be read again") {
    QTemporaryDir const folder;
    std::wstring const path = folder.filePath("book.xml").toStdWString();
    Table table(symmetric());
    BaseGame& game = table.game;
    std::wstring moves = L"a1-b2";
    while (moves.size() < 2000) moves += L",a1-b2";
    Opening::add(game, L"\"A\" & <B>", moves).goodForX = false;
    Opening::add(game, L"C", L"a2-a3").goodForO = false;
    std::wstring text = L"<game><notation name=\"an\"/>";
    for (Opening const& opening : game.m_vecOpenings) CHECK(opening.toString(text, L"  "));
    CHECK_FALSE(Opening().toString(text, nullptr));
    REQUIRE(mylb::saveText(path, text + L"</game>").empty());

    game.m_vecOpenings.clear();
    CHECK(nuvik::loadOpeningFromFile(game, path));
    REQUIRE(game.m_vecOpenings.size() == 2);
    Opening const &first = game.m_vecOpenings.front(), &last = game.m_vecOpenings.back();
    CHECK(first.name == L"\"A\" & <B>");
    CHECK(first.moves == moves);
    CHECK(first.notation == notation_AN);
    CHECK_FALSE(first.goodForX);
    CHECK(last.goodForX);
    CHECK_FALSE(last.goodForO);

    game.m_pOpening = game.getOpening(L"c");
    game.delOpening(game.getOpeningIndex(L"C"));
    CHECK(game.m_pOpening == nullptr);
    CHECK_FALSE(nuvik::loadOpeningFromFile(game, path + L"x"));
}
