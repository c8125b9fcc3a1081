// The small windows that the main window shows. Each is made on first use and belongs to its parent.
#pragma once
#include <QDialog>
#include <string>

class QSettings;

// A page in the program's markup, that can be zoomed, copied and spoken.
class MyTextWindow : public QDialog {
public:
    explicit MyTextWindow(QWidget* parent);

    void start(std::wstring const& text, std::wstring const& title);
    void readSettings(QSettings&);
    void writeSettings(QSettings&) const;
};

// A text file, such as the log.
class MyTextViewer : public QDialog {
public:
    explicit MyTextViewer(QWidget* parent);

    bool showFile(std::wstring const& path, std::wstring const& title); // false: it can't be read
};
