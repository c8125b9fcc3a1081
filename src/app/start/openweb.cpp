#include "app/start/openweb.h"

#include <QApplication>
#include <QClipboard>
#include <QDesktopServices>
#include <QMessageBox>
#include <QPushButton>
#include <QUrl>

bool nuvik::isWebLink(QUrl const& link) { return link.scheme() == "http" || link.scheme() == "https"; }

void nuvik::openWeb(QUrl const& address) {
    if (QDesktopServices::openUrl(address)) return;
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
