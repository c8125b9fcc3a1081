#include "app/start/openweb.h"

#include <QApplication>
#include <QClipboard>
#include <QDesktopServices>
#include <QMessageBox>
#include <QProcess>
#include <QPushButton>
#include <QTimer>

using namespace std::chrono_literals;

namespace {

constexpr char const* WEB_SCHEMES[] = {"http", "https"};
constexpr auto TIME_TO_FAIL = 10s; // an opener that runs longer is waiting for its browser to end

void showAddress(QUrl const& address) {
    QString const written = address.toString(QUrl::FullyEncoded);
    QMessageBox box(QMessageBox::Information, QApplication::applicationName(),
                    "No web browser could be opened. The address is:\n\n" + written, QMessageBox::Close,
                    QApplication::activeWindow());
    box.setTextFormat(Qt::PlainText);
    box.setTextInteractionFlags(Qt::TextSelectableByMouse);
    QPushButton const* const copy = box.addButton("Copy", QMessageBox::AcceptRole);
    box.exec();
    if (box.clickedButton() == copy) QApplication::clipboard()->setText(written);
}

} // namespace

bool nuvik::isWebLink(QUrl const& link) { return link.scheme() == "http" || link.scheme() == "https"; }

void nuvik::openWeb(QUrl const& address) {
    if (!QDesktopServices::openUrl(address)) showAddress(address);
}

WebOpener::WebOpener() {
#ifdef Q_OS_LINUX
    for (char const* const scheme : WEB_SCHEMES) QDesktopServices::setUrlHandler(scheme, this, "open");
#endif
}

WebOpener::~WebOpener() {
    for (char const* const scheme : WEB_SCHEMES) QDesktopServices::unsetUrlHandler(scheme);
    for (QProcess* const shell : findChildren<QProcess*>()) {
        shell->disconnect(this);
        shell->kill();
        shell->waitForFinished();
    }
}

// Through a shell, which can be ended without ending the browser. The address is its argument, not its text.
void WebOpener::open(QUrl const& address) {
    auto* const shell = new QProcess(this);
    shell->setProcessChannelMode(QProcess::ForwardedChannels);
    shell->setStandardInputFile(QProcess::nullDevice());
    connect(shell, qOverload<int, QProcess::ExitStatus>(&QProcess::finished), this,
            [shell, address](int code, QProcess::ExitStatus status) {
                if (status == QProcess::NormalExit && code != 0) showAddress(address);
                shell->deleteLater();
            });
    QTimer::singleShot(TIME_TO_FAIL, shell, &QProcess::kill);
    shell->start("/bin/sh", {"-c", "xdg-open \"$0\"; exit", address.toString(QUrl::FullyEncoded)});
}
