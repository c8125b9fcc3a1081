// The one way to the system's browser.
#pragma once

class QUrl;

namespace nuvik {

// Where no browser opens, the person is shown the address, to copy it.
void openWeb(QUrl const&);

} // namespace nuvik
