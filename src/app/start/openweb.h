// The one way to the system's browser.
#pragma once

class QUrl;

namespace nuvik {

bool isWebLink(QUrl const&); // http or https
// Where no browser opens, the person is shown the address, to copy it.
void openWeb(QUrl const&);

} // namespace nuvik
