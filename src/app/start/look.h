// What all dialogs have in common, Qt's own among them.
#pragma once
#include <QIcon>
#include <QPalette>

namespace nuvik {

// The usual buttons and messages wear the program's icons, and no title bar has a help button. After the
// QApplication.
void startLook();

QIcon icon(QString const& name); // of the program's pictures: "yes", "chess/45/w_king"

// With a dark colour scheme all windows are dark; else they have the system's colours. Cheap if nothing
// changed.
void followScheme();
QPalette schemePalette(); // of a dark scheme

} // namespace nuvik
