// The steps of `main` that need no window.
#pragma once
#include "app/start/configfile.h"
#include "app/start/qtappl.h"

namespace nuvik {

// Texts, numbers and file names are the same whatever the locale. After the QApplication, which takes the
// person's.
void useUtf8();

// The install date and folder, the configuration file, the per-user folders, the log.
StartConfig startFolders(mylb::MyQTAppl& program, std::wstring const& programPath);

// The message texts, and what the program knows of itself from them.
void startTexts(mylb::MyQTAppl& program);

} // namespace nuvik
