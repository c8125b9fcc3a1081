// A tool bar may appear under the pointer with the first click of a double click. The second click wasn't
// meant for it.
#pragma once

class QToolBar;

void ignoreSecondClick(QToolBar&); // after its buttons were added
