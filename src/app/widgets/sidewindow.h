// A window beside the main one: a row of buttons above its contents. It has colours of its own, and keeps
// them, its place and its size from one run to the next.
#pragma once
#include "app/widgets/theme.h"
#include "app/widgets/windows.h"

#include <QDialog>
#include <functional>

class QHBoxLayout;
class QVBoxLayout;

class SideWindow : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    SideWindow(QWidget* parent, char const* settingsGroup);

    void readSettings(QSettings&) final;
    void writeSettings(QSettings&) const final;

protected:
    static constexpr int NARROWEST = 320, NARROWEST_LIST = 600;

    // The row reads: Close, the buttons, the other widgets, the theme's button.
    QToolButton* addButton(char const* icon, char const* tip, std::function<void()> const& onClick);
    void addToRow(QWidget*);
    QToolButton& closeButton() { return *m_pCloseButton; }
    void hideThemeButton() { m_pThemeButton->hide(); }
    QVBoxLayout& body() { return *m_pBody; } // what is added stands below the row

    void present(QString const& title); // in its colours, and to the front
    // Unless it has a place already. It gets narrower if it must, down to that width.
    void standBesideMainWindow(int narrowest = NARROWEST);

    void changeEvent(QEvent*) override;

    // Gives m_theme to the views: when the window is presented, and when the theme is another.
    virtual void applyTheme() {}
    // What else the window keeps. The settings stand in its group.
    virtual void readOwnSettings(QSettings&) {}
    virtual void writeOwnSettings(QSettings&) const {}

    MyThemeManager m_theme;

private:
    void insertInRow(int index, QWidget*);

    char const* const m_group;
    QVBoxLayout* m_pBody;
    QHBoxLayout* m_pRow;
    QToolButton* m_pThemeButton;
    QToolButton* m_pCloseButton;
    int m_buttons = 0;
};
