// Where the web items lead: keys of the section "application" in "Nuvik.ini". An empty one hides its item.
// "webhome" and "website" are with MyApplBase, since the board's menu needs them.
#pragma once

#include <QString>
#include <QUrl>

struct WebAddresses {
    QString android, versionFile, download;
    // Servers, without a path.
    QString encyclopedia = "https://en.wikipedia.org";
    QString search = "https://www.google.com", suggest = "https://www.google.com";

    QUrl article(QString const& key) const; // the key may be encoded already, or a whole address
    QUrl results(QString const& words) const;
    QUrl suggestions(QString const& words) const;
};
