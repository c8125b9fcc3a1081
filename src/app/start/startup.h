// The steps of `main` that need no window.
#pragma once
#include "app/start/configfile.h"
#include "app/start/qtappl.h"

namespace nuvik {

// How Qt draws: at the scale that the desktop has, and without OpenGL, whose libraries cost a start more than
// all else. Before the QApplication.
void chooseScreen();
void forgetScreenChoice(); // after the first window: the browser that the program starts may need OpenGL

// Texts, numbers and file names are the same whatever the locale. After the QApplication, which takes the
// person's.
void useUtf8();

// The install date and folder, the configuration file, the per-user folders, the log.
StartConfig startFolders(mylb::MyQTAppl& program, std::wstring const& programPath);

// The message texts, and what the program knows of itself from them.
void startTexts(mylb::MyQTAppl& program);

} // namespace nuvik
