// Small windows to read in: a row of buttons, a zoom and colours above a text.
#pragma once
#include "app/widgets/sidewindow.h"

#include <string>

class QComboBox;
class QPlainTextEdit;
class QScrollArea;

class ReadingWindow : public SideWindow {
    Q_OBJECT

public:
    ReadingWindow(QWidget* parent, char const* settingsGroup);

protected:
    void setText(QWidget*);
    int getPoints() const;      // height of the letters
    virtual void refresh() = 0; // the zoom or the colours are others

    void applyTheme() override { refresh(); }
    void readOwnSettings(QSettings&) override;
    void writeOwnSettings(QSettings&) const override;

private:
    QComboBox* m_pZoom;
};

// A page in the program's markup, which can be copied and spoken.
class MyTextWindow : public ReadingWindow {
    Q_OBJECT

public:
    explicit MyTextWindow(QWidget* parent);
    void start(std::wstring const& text, std::wstring const& title);
    void onNewGame() override { close(); }
    bool sharesMainSettings() const override { return true; }

protected:
    void refresh() override;

private:
    void copyText();

    class TextPanel* m_pPanel;
    QScrollArea* m_pArea;
};

// Plain text, such as the log.
class MyTextViewer : public ReadingWindow {
    Q_OBJECT

public:
    explicit MyTextViewer(QWidget* parent);
    bool showFile(std::wstring const& path, std::wstring const& title); // false: it can't be read
    void onNewGame() override { close(); }
    void showFixedPitch(std::wstring const& text, std::wstring const& title);

protected:
    void refresh() override;

private:
    QPlainTextEdit* m_pText;
};
