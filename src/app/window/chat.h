// Ties the talk engine to the main window: every action becomes a typed command, and what the bot says
// unasked goes to the chat window, once that has been opened.
#pragma once
#include "app/start/configfile.h"
#include "talk/talkengine.h"

class MainWindow;

class Chat {
public:
    Chat(MainWindow&, nuvik::StartConfig const&);

private:
    MyTalkEngine m_engine;
};

void openChat(MainWindow&);
