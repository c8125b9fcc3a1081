// The one way to the system's browser.
#pragma once

#include <QObject>
#include <QUrl>

namespace nuvik {

bool isWebLink(QUrl const&); // http or https
// Where no browser opens, the person is shown the address, to copy it.
void openWeb(QUrl const&);

} // namespace nuvik

// On Linux Qt starts xdg-open and never hears that it has found no browser. While this object lives, it
// opens the web links instead, and listens.
class WebOpener : public QObject {
    Q_OBJECT

public:
    WebOpener();
    ~WebOpener() override;

private slots:
    void open(QUrl const&);
};
