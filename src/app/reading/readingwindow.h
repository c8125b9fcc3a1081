// Small windows to read in: a row of buttons, a zoom and colours above a text.
#pragma once
#include "app/widgets/theme.h"

#include <QDialog>
#include <functional>
#include <string>

class QComboBox;
class QHBoxLayout;
class QPlainTextEdit;
class QScrollArea;

class ReadingWindow : public QDialog {
    Q_OBJECT

public:
    ReadingWindow(QWidget* parent, char const* settingsGroup);

    // Place, size, zoom and colours, in the window's own group.
    void readSettings(QSettings&);
    void writeSettings(QSettings&) const;

protected:
    void addButton(char const* icon, char const* tip, std::function<void()> const& onClick);
    void setText(QWidget*);
    void present(QString const& title); // to the front
    int getPoints() const;              // height of the letters
    virtual void refresh() = 0;         // the zoom or the colours are others

    MyThemeManager m_theme;

private:
    char const* const m_group;
    QHBoxLayout* m_pRow;
    QComboBox* m_pZoom;
};

// A page in the program's markup, which can be copied and spoken.
class MyTextWindow : public ReadingWindow {
    Q_OBJECT

public:
    explicit MyTextWindow(QWidget* parent);
    void start(std::wstring const& text, std::wstring const& title);

protected:
    void refresh() override;

private:
    void copyText();

    class TextPanel* m_pPanel;
    QScrollArea* m_pArea;
};

// A text file, such as the log.
class MyTextViewer : public ReadingWindow {
    Q_OBJECT

public:
    explicit MyTextViewer(QWidget* parent);
    bool showFile(std::wstring const& path, std::wstring const& title); // false: it can't be read

protected:
    void refresh() override;

private:
    QPlainTextEdit* m_pText;
};
