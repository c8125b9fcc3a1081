// Pages, explanations and other texts that the window shows.
#include "app/testwindow.h"
#include "wide.h"

#include "app/reading/readingwindow.h"
#include "app/sound/speech.h"

#include <QAction>
#include <QClipboard>
#include <QComboBox>
#include <QFile>
#include <QPlainTextEdit>
#include <QToolButton>

#include <doctest/doctest.h>

TEST_CASE("markup is spoken and copied without its tags") {
    std::pair<char const*, char const*> const cases[]{
        {"(h1)Nuvik(/h1)(p)You(br)(b)win(/b)", "Nuvik\nYou\nwin"},
        {"It\\'s {king} here (no draw)(p){APPL}", "It's  here (no draw)"},
        {"(title)Go(/title)(hr)(board x=a1)A stone.(/board)More", "Go\nA stone.\nMore"},
        {"(b)a(/b) or (\u200Bb)", "a or (b)"},
        {"(center)(fun mode=win,sizeX=40)(br)Won (show_stone_total)2 : 1(br)(/show_stone_total)",
         "Won\n2 : 1"},
        {"\n   (h1)Goal(/h1)\n   (p)Win.\n   (br)\n   (button)Cancel(/button)\n", "Goal\nWin."},
    };
    for (auto const& [markup, text] : cases) CHECK(nuvik::textOnly(markup).toStdString() == text);
}

TEST_CASE_FIXTURE(TestWindow, "a page covers the board until its button is clicked") {
    MyMenuP::s_textCode = L"chess_goal";
    window->repaintBoard();
    settle();
    GBoard& painter = *GBoard::me;
    CHECK(painter.m_boardMode == board_TEXT);
    painter.m_text.dragScrollBar(painter.m_text.cardRect().bottom); // the button is at its end
    window->repaintBoard();
    settle();
    for (int y = 0; y < 600 && painter.m_boardMode == board_TEXT; y += 5) {
        if (painter.m_text.onClick(60, y)) break;
    }
    settle();
    CHECK(MyMenuP::s_textCode.empty());
    CHECK(painter.m_boardMode == board_BOARD);
}

TEST_CASE_FIXTURE(TestWindow, "an explanation is zoomed and copied, and goes with the next move or game") {
    window->why();
    CHECK(base.m_mode == mode_PLAY);
    auto* const page = window->findChild<MyTextWindow*>();
    REQUIRE(page);
    CHECK(page->isVisible());
    page->findChild<QComboBox*>()->setCurrentIndex(10);
    for (QToolButton* const button : page->findChildren<QToolButton*>())
        if (button->toolTip() == "Copy") button->click();
    CHECK(QApplication::clipboard()->text().startsWith("Nuvik\n"));
    window->hideText();
    CHECK(!page->isVisible());
    window->why();
    window->onNewGame();
    CHECK(!page->isVisible());
}

TEST_CASE("a file is shown as it is") {
    QTemporaryDir const folder;
    QString const path = folder.filePath("a.txt");
    QFile file(path);
    REQUIRE(file.open(QFile::WriteOnly));
    file.write("<b>one</b>\n\xc3\xa9");
    file.close();
    mylb::MyQTAppl const program;
    MyTextViewer viewer(nullptr);
    CHECK(viewer.showFile(path.toStdWString(), L"Text"));
    CHECK_FALSE(viewer.showFile(L"/nowhere", L"Text"));
    CHECK(viewer.findChild<QPlainTextEdit*>()->toPlainText() == QString::fromUtf8("<b>one</b>\n\xc3\xa9"));
}
