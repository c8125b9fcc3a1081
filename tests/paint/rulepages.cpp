// The pages of every game, and the small boards on them.
#include "core/diagram/diagram.h"
#include "paint/board/diagrampicture.h"
#include "paint/board/helperboard.h"
#include "paint/pages/rulepage.h"
#include "program.h"
#include "wide.h"

#include <QPainter>
#include <doctest/doctest.h>

#include <regex>

TEST_CASE("every page of every game can be laid out, and its diagrams are true") {
    loadStylesFromResource();
    Program p(Program::ALL);
    HelperBoard painter;
    MyQTGraphics surface;
    std::wregex const unreadTag(LR"(\((/\w+|board[^)]*|h\d|br|p)\))");
    for (auto const& game : p.games) {
        CAPTURE(game->m_displayName);
        p.base.setGame(game.get());
        if (p.board.cells().empty()) continue; // it has only its code
        for (std::wstring const& key : {game->m_goalKey, game->m_rulesKey, game->m_historyKey}) {
            CAPTURE(key);
            mylb::MyXText page;
            page.m_pGraphics = &surface;
            page.setSize(600, 600);
            for (auto const& piece : page.layout(nuvik::pageText(*game, key)).pieces)
                if (std::regex_search(piece.text, unreadTag)) FAIL_CHECK(piece.text);
            for (std::wstring const& fault : page.m_faults) FAIL_CHECK(fault);
        }
        CHECK(paintDiagram(L"(board)", game.get(), 8, 1).fault == L"");
    }
}

TEST_CASE("the game checks what a diagram claims, and the game in play stays as it is") {
    struct Case {
        std::wstring tag, fault;
    };
    Program p;
    p.base.setGameForName(L"chess");
    REQUIRE(p.base.doMoveFromString(L"d2-d4", notation_AN) == move_OK);
    std::wstring const before = p.board.saveToString(p.engine.m_sideToMove);
    int const heard = p.env.moves;
    for (auto const& [tag, fault] : {
             Case{L"(board play=f2-f3 e7-e5 g2-g4, wins=d8-h4, refused=d8-d5)", L""},
             {L"(board x=Ke1 Ra1, o=Ke8, turn=o, pick=e8, labels=e4:1, view=a1-e8)", L""},
             {L"(board game=checkers, x=c3, o=d4 Kf6, move=c3xe5xg7)", L""},
             {L"(board game=stack4, size=7x7, rows=7/7/7/7/7/ooo4/xxx4, wins=d1)", L""},
             {L"(board game=hexdame, marks=e5)", L""},
             {L"(board x=Nd4, sketch=yes)", L""},
             {L"(board x=Nd4)", L"the game refuses this position; is it a sketch?"},
             {L"(board move=e2-e5)", L"not legal: e2-e5"},
             {L"(board play=e2-e4 e4-e5)", L"can't be played: e4-e5"},
             {L"(board wins=e2-e4)", L"doesn't win: e2-e4"},
             {L"(board refused=g1-f3)", L"not refused: g1-f3"},
             {L"(board pick=e7)", L"no piece to pick on e7"},
             {L"(board marks=k9)", L"no such cell: k9"},
             {L"(board x=Ke1 Ze2)", L"no such piece: Ze2"},
             {L"(board rows=8/8)", L"the board has 8 rows"},
             {L"(board size=3x3)", L"no such size: 3x3"},
             {L"(board mark=e4)", L"no such attribute: mark"},
             {L"(board game=conkers)", L"no such game"},
         }) {
        CAPTURE(tag);
        CHECK(Diagram(mylb::MyTextCommand(tag), p.base.m_pGame).m_fault == fault);
    }
    CHECK(BaseBoard::pMe == &p.board);
    CHECK(p.board.saveToString(p.engine.m_sideToMove) == before);
    CHECK(p.env.moves == heard);
    CHECK(p.base.doMoveFromString(L"d7-d5", notation_AN) == move_OK);
}

TEST_CASE("the result tells why the game is over") {
    Program p;
    p.begin(settings::Stack4);
    for (wchar_t const* move : {L"a1", L"b1", L"a2", L"b2", L"a3", L"b3", L"a4"}) p.type(move);
    CHECK(p.base.decode(L"[end_message]") == L"Four in a line");

    p.begin(settings::RussianCheckers);
    REQUIRE(p.base.m_pGame->fromFEN(L"W:Wc3:Bd4"));
    p.type(L"c3-e5");
    CHECK(p.base.decode(L"[end_message]") == L"Black has no piece left");
}

TEST_CASE("texts name the colours that the board shows at present") {
    loadStylesFromResource();
    Program p;
    p.begin(settings::RussianCheckers);
    REQUIRE(p.base.m_pGame->fromFEN(L"W:Wc3:Bd4"));
    selectStyle(g_night.id);
    p.type(L"c3-e5");
    CHECK(p.base.decode(L"[end_message]") == L"Red has no piece left");
    selectStyle(0);
    CHECK(p.base.decode(L"[end_message]") == L"Black has no piece left");

    BaseGame const& towers = p.begin(settings::RussianTowerCheckers);
    CHECK(nuvik::pageText(towers, towers.m_rulesKey).find(L"White") == std::wstring::npos);
}
