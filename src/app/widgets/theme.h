// The colours of a window with texts or tables. Each window holds its own and offers a button to change it.
#pragma once
#include "base/graphics.h"

#include <QToolButton>

class QLineEdit;
class QPlainTextEdit;
class QSettings;
class QTableView;

class MyThemeManager {
public:
    int getIndex() const { return m_index; }
    void setIndex(int); // leaves the theme as it is for one that doesn't exist
    void switchTheme(); // to the next one

    // Of the settings' current group.
    void readSettings(QSettings&);
    void writeSettings(QSettings&) const;

    static QToolButton* createToolButton(QWidget* parent); // the window says what it does

    void apply(QWidget*) const;
    void apply(QPlainTextEdit*) const;
    void apply(QLineEdit*) const;
    void apply(QTableView*) const; // its header, and the room below its rows

    mylb::BaseRGB getTextColor() const; // of text pages
    QColor getGridBackground() const;
    QColor getGridForeground() const;
    QColor getGridSelectedBackground() const;
    QColor getGridHeaderBackground() const;
    QColor getGridHeaderForeground() const;

private:
    int m_index = 0;
};
