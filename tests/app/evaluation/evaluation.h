// The window with two people at the board, and what its message boxes say.
#pragma once
#include "app/dialogs/dialogs.h"
#include "base/messages.h"
#include "store/databasestore.h"
#include "wide.h"

#include <QInputDialog>
#include <QMessageBox>
#include <QTableView>
#include <QTimer>
#include <QToolButton>

struct Evaluating : Dialogs {
    Evaluating() {
        GameStore::use(&store);
        nuvik::startDatabase(program.getResourceFile(L"x.db"), program.m_dbVersion);
        QObject::connect(&inQuestions, &QTimer::timeout, [this] {
            QWidget* const front = QApplication::activeModalWidget();
            if (auto* const box = qobject_cast<QMessageBox*>(front)) {
                told += box->text();
                box->close();
            } else if (auto* const input = qobject_cast<QInputDialog*>(front)) {
                input->setTextValue(toEnter);
                input->accept();
            }
        });
        inQuestions.start(1);
    }
    ~Evaluating() { GameStore::use(nullptr); }

    BaseGame& begin(wchar_t const* name) {
        REQUIRE(base.setGameForName(name));
        base.onCommand(msg_YOU_PARTNER);
        engine.startNewGame();
        settle();
        return *base.m_pGame;
    }
    void play(QString const& moves) {
        for (QString const& move : moves.split(' '))
            REQUIRE(base.doMoveFromString(move.toStdWString(), notation_AN) != move_INVALID);
        settle();
    }

    template<class Window>
    Window& open(char const* command) {
        choose(command);
        return window->windows().get<Window>();
    }
    static void pressTool(QWidget const& side, char const* tip) {
        for (QToolButton* const button : side.findChildren<QToolButton*>())
            if (button->toolTip() == tip) return button->click();
        FAIL(tip);
    }
    std::string takeTold() { return std::exchange(told, {}).toStdString(); }

    static std::string contents(QString const& path) {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? file.readAll().toStdString() : "";
    }

    DatabaseStore store;
    QTimer inQuestions;
    QString told, toEnter;
};
