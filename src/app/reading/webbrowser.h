// The window of the help. Its pages lie in the program; links to the web go to the system's browser.
#pragma once
#include "app/reading/helppage.h"
#include "app/widgets/lineedit.h"
#include "app/widgets/sidewindow.h"

#include <QTextBrowser>
#include <QTimer>
#include <QUrl>

// Shows pages that are filled in for its letters, its width and its screen, and anew when those change.
class HelpView : public QTextBrowser {
    Q_OBJECT

public:
    HelpView();

    HelpPage const& page() const { return m_page; }
    void refill(); // the place where one reads is kept
    QVariant loadResource(int type, QUrl const&) override;

    std::vector<HelpCommand> m_commands;

protected:
    void resizeEvent(QResizeEvent*) override;
    void paintEvent(QPaintEvent*) override;

private:
    HelpPage::Sheet sheet() const;

    HelpPage m_page;
    HelpPage::Sheet m_filledFor;
    QTimer m_refill; // not at every step of a window being dragged
};

class MyWebBrowser : public SideWindow, public MyLineEditContainer {
    Q_OBJECT

public:
    static constexpr int ZOOMS = 9; // 100 % to 300 %
    static inline int m_zoomValue = 0;

    explicit MyWebBrowser(QWidget* mainWindow);

    void start(QString const& address, QString const& title);
    void setURL(QString const& address); // it is the home page from now on
    void addURLBar();
    HelpView& view() { return *m_pView; }

private:
    void onNewURL(QUrl const&);
    void onKey(int key) override;
    void zoom(int row);
    void showWayBack(bool on);

    HelpView* const m_pView;
    QToolButton *m_pBack, *m_pHome;
    MyLineEdit* m_pAddress = nullptr;
    QUrl m_home;
};
