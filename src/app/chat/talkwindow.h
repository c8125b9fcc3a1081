// The chat: the conversation above a line to type in.
#pragma once
#include "app/widgets/lineedit.h"
#include "app/widgets/sidewindow.h"

class QTextBrowser;

class MyTalk : public SideWindow, private MyLineEditContainer {
    Q_OBJECT

public:
    explicit MyTalk(QWidget* parent);

    void start();                             // greets the first time
    void addText(std::wstring const& answer); // of the bot, in the form of talk/answer.h

    static void speak(std::wstring answer); // if speech is on

signals:
    void helpWanted(QString const& game);

private:
    void onKey(int key) override;
    void applyTheme() override;
    void addEntry(QString const& speaker, QString const& text);
    void reply(std::wstring const& answer);

    QTextBrowser* m_pConversation;
    MyLineEdit* m_pInput;
    bool m_hasGreeted = false;
};
