// The commands of the window: what they are called, where they stand, what they do.
#pragma once
#include "app/window/controls.h"

#include <QAction>
#include <QKeySequence>
#include <functional>
#include <vector>

class MainWindow;

struct ActionRow {
    struct Key {
        Key() = default;
        Key(QKeySequence::StandardKey key)
            : standard(key) {}
        Key(char const* key)
            : text(key) {}

        QKeySequence::StandardKey standard = QKeySequence::UnknownKey;
        char const* text = nullptr;
    };

    // A command of the window, or opens<T>. False: nothing came of it, as the person cancelled it or it was
    // refused.
    class Run {
    public:
        template<class Command>
        Run(Command command)
            : m_command([command](MainWindow& main) {
                if constexpr (std::is_void_v<std::invoke_result_t<Command, MainWindow&>>)
                    return std::invoke(command, main), true;
                else
                    return std::invoke(command, main);
            }) {}
        bool operator()(MainWindow& main) const { return m_command(main); }

    private:
        std::function<bool(MainWindow&)> m_command;
    };

    Control control;
    char const* text;
    char const* icon;
    Key key;
    char const* tip; // null: the text
    Run run;
    QAction::MenuRole role = QAction::NoRole;
    bool checkable = false;
};
std::vector<ActionRow> const& actionRows();

constexpr Control SEPARATOR = controls_TOTAL;

struct MenuRow {
    char const* title;
    std::vector<Control> items; // control_NEW_GAME_MENU and control_RECENT_FILES stand for what they hold
};
std::vector<MenuRow> const& menuRows();

struct BarRow {
    Control control;
    char const* title;
    char const* name; // in the stored state of the window
    std::vector<Control> items;
};
std::vector<BarRow> const& barRows();
