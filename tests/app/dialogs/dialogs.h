// The program's window with a voice that only records, and the ways through its two dialogs.
#pragma once
#include "app/testwindow.h"

#include "app/dialogs/players.h"
#include "app/dialogs/preferences.h"
#include "waiting.h"

#include <QAbstractItemView>
#include <QAction>
#include <QComboBox>
#include <QTabBar>
#include <QTabWidget>

#include <doctest/doctest.h>

struct Dialogs : TestWindow {
    Dialogs() {
        base.setGameForCode(game_CHESS);
        settle();
    }
    ~Dialogs() {
        speech->hangs = false;
        selectStyle(0);
    }

    static void waitFor(std::function<bool()> const& condition) {
        ::waitFor(condition);
        settle();
    }

    QAction& command(QString const& text) {
        auto const actions = window->actions();
        auto const found = std::ranges::find(actions, text, &QAction::text);
        REQUIRE(found != actions.end());
        return **found;
    }
    void choose(QString const& text) {
        REQUIRE(command(text).isEnabled());
        command(text).trigger();
        settle();
    }

    static void clickAt(QWidget& widget, QPoint place) {
        sendClick(widget, place);
        settle();
    }
    static void type(QWidget& widget, Qt::Key key) {
        sendKey(widget, key);
        settle();
    }

    Preferences& preferences() { return window->windows().get<Preferences>(); }
    // A control of the preferences, after a click on its tab.
    template<class Control>
    Control& control(char const* name) {
        auto* const found = preferences().findChild<Control*>(name);
        REQUIRE(found);
        auto& tabs = *preferences().findChild<QTabWidget*>();
        for (int i = 0; i < tabs.count(); ++i)
            if (tabs.widget(i)->isAncestorOf(found))
                clickAt(*tabs.tabBar(), tabs.tabBar()->tabRect(i).center());
        return *found;
    }
    void press(char const* name) {
        auto& button = control<QAbstractButton>(name);
        clickAt(button, {8, button.height() / 2});
    }
    void pick(char const* name, int row) {
        auto& list = control<QAbstractItemView>(name);
        clickAt(*list.viewport(), list.visualRect(list.model()->index(row, 0)).center());
    }

    players& playersDialog() { return window->windows().get<players>(); }
    QComboBox& selector(char const* name) { return *playersDialog().findChild<QComboBox*>(name); }
    void beginMatch(int levelX, int levelO) {
        choose("Computer vs Computer");
        selector("cboLevel1").setCurrentIndex(levelX);
        selector("cboLevel2").setCurrentIndex(levelO);
        type(playersDialog(), Qt::Key_Return);
    }

    XEngine& engine = base.m_engine;
};
