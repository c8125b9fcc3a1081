// The main function of every test program. Widgets and pictures need the Qt application object; the thread
// sanitizer, which Debian's Qt isn't built for, sees it only where a window is tested.
#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "base/applbase.h"
#include "base/logger.h"
#include "base/messages.h"

#if !defined(__SANITIZE_THREAD__) || defined(NUVIK_TESTS_OF_APP)
#include <QApplication>
#endif

// What Qt, its fonts and voices keep until the process ends.
extern "C" char const* __lsan_default_suppressions() {
    return "leak:libqoffscreen\nleak:libQt5\nleak:libfontconfig\nleak:libglib\nleak:vasprintf\n";
}

int main(int argc, char** argv) {
#if !defined(__SANITIZE_THREAD__) || defined(NUVIK_TESTS_OF_APP)
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
#endif
    mylb::loadMessages();
#ifndef NUVIK_TESTS_OF_APP // these start the program's own
    mylb::Logger log;
    mylb::MyApplBase program;
    program.m_name = L"Nuvik";
#endif
    return doctest::Context(argc, argv).run();
}
