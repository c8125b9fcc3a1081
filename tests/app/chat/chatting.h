// The program with its database and its chat, in a game of chess between two people.
#pragma once
#include "app/dialogs/dialogs.h"
#include "app/window/chat.h"
#include "store/databasestore.h"
#include "store/lifecycle.h"

struct Chatting : Dialogs {
    Chatting() {
        GameStore::use(&store);
        nuvik::startDatabase(program.getResourceFile(L"x.db"), program.m_dbVersion);
        startChat();
    }
    ~Chatting() {
        engine.interrupt();
        link.reset();
        env.m_pWindow = nullptr;
        window.reset();
        GameStore::use(nullptr);
    }

    void startChat() {
        link.reset();
        link.emplace(*window, config);
        waitFor([] { return MyTalkEngine::me->isLoaded(); });
    }

    static QString say(QString const& line) {
        return QString::fromStdWString(nuvik::talk(line.toStdWString()));
    }
    // Says the line; the answer must hold the fact.
    static void expect(QString const& line, QString const& fact) {
        QString const answer = say(line);
        CHECK_MESSAGE(answer.contains(fact),
                      (line + " -> " + answer + " (wanted: " + fact + ")").toStdString());
    }

    DatabaseStore store;
    std::optional<Chat> link;
};
