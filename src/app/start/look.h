// What all dialogs have in common, Qt's own among them.
#pragma once

namespace nuvik {

// The usual buttons wear the program's icons, and no title bar has a help button. After the QApplication.
void startLook();

} // namespace nuvik
