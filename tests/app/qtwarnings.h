// While it lives, Qt may have nothing to complain about. A fixture that names it as its first base is watched
// from its making to its end.
#pragma once
#include <QStringList>
#include <doctest/doctest.h>

#include <mutex>
#include <utility>

class NoQtWarnings {
public:
    ~NoQtWarnings() {
        qInstallMessageHandler(m_qtsOwn);
        checkWarnings();
    }

    // Earlier than at the end, so that the failure tells what was being done.
    static void checkWarnings() {
        std::scoped_lock const lock(s_mutex);
        CHECK(std::exchange(s_warnings, {}).join('\n').toStdString() == "");
    }

private:
    static bool isOfTheTestsScreen(QString const& warning) {
        return warning.startsWith("This plugin does not support") || warning.contains("XDG_RUNTIME_DIR");
    }

    static void note(QtMsgType type, QMessageLogContext const&, QString const& text) {
        std::scoped_lock const lock(s_mutex);
        if (type != QtDebugMsg && type != QtInfoMsg && !isOfTheTestsScreen(text)) s_warnings << text;
    }

    static inline std::mutex s_mutex; // any thread may warn
    static inline QStringList s_warnings;
    QtMessageHandler const m_qtsOwn = qInstallMessageHandler(note);
};
