// The whole program with its window, for a new account; clicks go through the board on the screen.
#pragma once
#include "app/start/look.h"
#include "app/start/qnuvik.h"
#include "app/start/startup.h"
#include "app/widgets/boardwidget.h"
#include "app/window/mainwindow.h"
#include "app/window/qtenv.h"
#include "base/messages.h"
#include "base/style.h"
#include "input.h"
#include "recordingvoice.h"

#include <QApplication>
#include <QPushButton>
#include <QSettings>
#include <QTemporaryDir>
#include <QTimer>
#include <mutex>

class TestWindow {
public:
    TestWindow() {
        allowLoops();
        mylb::loadMessages();
        static std::once_flag looks;
        std::call_once(looks, [] {
            nuvik::startLook();
            loadStylesFromResource();
        });
        base.m_pEnv = &env;
        base.start();
        window = std::make_unique<MainWindow>(base);
        env.m_pWindow = window.get();
        base.m_engine.m_animate = false;
        base.m_pBoard->m_players[0].kind = base.m_pBoard->m_players[1].kind = player_MAN;
        window->show();
        settle();
    }
    ~TestWindow() { env.m_pWindow = nullptr; }

    static void settle() {
        for (int i = 0; i < 3; ++i) QApplication::processEvents();
    }

    // A test that has ended the program has ended all loops to come, and no box would wait for its answer.
    static void allowLoops() {
        QTimer::singleShot(0, qApp, &QCoreApplication::quit);
        QApplication::exec();
    }

    static bool useAsHome(QString const& path) {
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path); // Qt asks HOME only once
        return qputenv("HOME", path.toUtf8());
    }

    CELL* cell(std::wstring const& name) {
        return base.m_pBoard->cell(base.m_pBoard->fromString(name, notation_AN, nullptr));
    }
    void click(std::wstring const& name) { click(cell(name)); }
    void click(CELL const* target) {
        QPointF const place(target->m_x + base.m_pBoard->m_layout.m_offsetX,
                            target->m_y + base.m_pBoard->m_layout.m_offsetY);
        sendClick(*window->findChild<WidgetBoard*>(), place);
        settle();
    }
    // Picks the piece, marks the target and confirms it.
    void move(std::wstring const& from, std::wstring const& to) {
        click(from);
        click(to);
        click(to);
    }

    std::shared_ptr<SpeechRecord> const speech = recordSpeech();
    QTemporaryDir home;
    bool const isHomeSet = useAsHome(home.path()); // before anything below asks for it
    mylb::MyQTAppl program;
    nuvik::StartConfig config =
        nuvik::startFolders(program, QCoreApplication::applicationFilePath().toStdWString());
    QTXEnv env;
    MyQNuvik base;
    std::unique_ptr<MainWindow> window;
};
