// Shogi and xiangqi in the window: the strips, the question, the pickers.
#include "app/pickers/promotion.h"
#include "app/pickers/setuppicker.h"
#include "app/testwindow.h"
#include "app/widgets/shogidrops.h"
#include "wide.h"

#include <QRadioButton>
#include <doctest/doctest.h>

namespace {

struct ShogiWindow : TestWindow {
    void begin(wchar_t const* fen) {
        base.setGameForCode(game_SHOGI);
        REQUIRE(base.m_pGame->fromFEN(fen));
        settle();
    }
    std::wstring fen() { return base.m_pGame->toFEN(); }

    void pressAndRelease(QWidget* widget, QPoint from, QPoint to, Qt::MouseButton button = Qt::LeftButton) {
        sendDrag(*widget, from, to, button);
        settle();
    }
    QPoint place(std::wstring const& name) {
        auto const& layout = base.m_pBoard->m_layout;
        return {cell(name)->m_x + layout.m_offsetX, cell(name)->m_y + layout.m_offsetY};
    }
    void drag(std::wstring const& from, std::wstring const& to, Qt::MouseButton button = Qt::LeftButton) {
        pressAndRelease(window->findChild<WidgetBoard*>(), place(from), place(to), button);
    }

    static constexpr QPoint FIRST_IN_HAND{30, 30};
    QWidget* hand(STONE side) { return window->findChildren<WidgetShogiDrops*>().at(side); }
    void clickHand(STONE side) { pressAndRelease(hand(side), FIRST_IN_HAND, FIRST_IN_HAND); }

    template<class Form>
    void press(char const* name) {
        QWidget* const form = window->findChild<Form*>();
        REQUIRE((form && form->isVisible()));
        form->findChild<QAbstractButton*>(name)->click();
        settle();
        QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
};

} // namespace

TEST_CASE_FIXTURE(ShogiWindow, "pieces are dropped from their strips") {
    begin(L"4k4/9/9/9/9/9/9/9/4K4 b Gs");
    clickHand(STONE_O); // not its turn
    CHECK(cell(L"a5")->m_available == available_NO);
    click(L"a5");
    CHECK(base.m_pBoard->m_promptText == mylb::getMessage(msg_SELECT_YOUR_STONE));
    clickHand(STONE_X);
    CHECK(base.m_pBoard->m_promptText.empty());
    click(L"a5");
    click(L"a5");
    QPoint const board = window->findChild<WidgetBoard*>()->pos() - hand(STONE_O)->pos();
    pressAndRelease(hand(STONE_O), FIRST_IN_HAND, board + place(L"i5"));
    CHECK(fen() == L"4k4/9/9/9/G7s/9/9/9/4K4 b - 2");
}

TEST_CASE_FIXTURE(ShogiWindow, "an advised drop is chosen in its strip, and may go elsewhere") {
    for (auto const& [target, clicks] : {std::pair{L"e8", 1}, {L"a5", 2}}) {
        begin(L"4k4/9/4P4/9/9/9/9/9/4K4 b G");
        window->advise();
        while (base.m_engine.m_busy) settle();
        for (int i = 0; i < clicks; ++i) click(target);
        CHECK(cell(target)->m_type == type_GOLD);
    }
}

TEST_CASE_FIXTURE(ShogiWindow, "a promotion is asked for when there is a choice") {
    wchar_t const* const start = L"8k/P8/9/1S7/9/9/9/9/4K4 b -";
    for (auto const& [answer, type] :
         {std::pair{"cmdOK", type_PROMOTED_SILVER}, {"cmdCancel", type_SILVER}}) {
        begin(start);
        drag(L"b6", L"b7");
        click(L"e1"); // the question keeps its move
        press<PromoteAsk>(answer);
        CHECK(cell(L"b7")->m_type == type);
    }
    begin(start);
    drag(L"b6", L"b7", Qt::RightButton);
    CHECK(cell(L"b7")->m_type == type_PROMOTED_SILVER);

    begin(start);
    drag(L"b6", L"b7");
    QPointer<QWidget> const question = window->findChild<PromoteAsk*>();
    move(L"a8", L"a9");
    CHECK(cell(L"a9")->m_type == type_PROMOTED_PAWN);
    CHECK((!question || question->isHidden()));
    CHECK(base.m_mode == mode_PLAY);
}

TEST_CASE_FIXTURE(ShogiWindow, "positions are set up with the pickers") {
    begin(L"4k4/9/9/9/9/9/9/9/4K4 b G");
    base.m_pBoard->setSetupMode(setup_EDITING);
    click(L"a5");
    press<MyShogiSelectStone>("cmdSRP");
    click(L"b5");
    press<MyShogiSelectStone>("rdHand");
    CHECK_FALSE(window->findChild<QPushButton*>("cmdGK")->isEnabled());
    press<MyShogiSelectStone>("cmdGP");
    clickHand(STONE_X);
    press<MyShogiSelectStone>("cmdClear");
    click(L"b5");
    window->done();
    settle();
    CHECK(window->findChild<MyShogiSelectStone*>()->isHidden());
    CHECK(fen() == L"4k4/9/9/9/+R8/9/9/9/4K4 b p 1");

    base.setGameForCode(game_XIANGQI);
    base.m_pBoard->setSetupMode(setup_EDITING);
    settle();
    CHECK(hand(STONE_X)->isHidden());
    click(L"a5");
    press<MyXiangqiSelectStone>("cmdHorseBa");
    CHECK((cell(L"a5")->m_stone == STONE_O && cell(L"a5")->m_type == type_XQ_HORSE));
}
