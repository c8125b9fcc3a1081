// All that the chess server says, and a line for any command.
#pragma once
#include <QWidget>

class MyFICSClient;
class MyLineEdit;
class MyThemeManager;
class QPlainTextEdit;

class ServerConsole : public QWidget {
public:
    static constexpr int LINES_KEPT = 5000;

    explicit ServerConsole(MyFICSClient&);
    void applyTheme(MyThemeManager const&);
    void startTyping(); // at the newest line

private:
    void append(QStringList const& lines);
    void showNewest();

    QPlainTextEdit* const m_pText;
    MyLineEdit* const m_pLine;
    bool m_showsNewest = true; // until the person scrolls up
};
