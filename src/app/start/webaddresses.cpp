#include "app/start/webaddresses.h"

static QUrl on(QString server, QString const& path) {
    while (server.endsWith('/')) server.chop(1);
    return server + path;
}

QUrl WebAddresses::article(QString const& key) const {
    return key.startsWith("https://") ? QUrl(key) : on(encyclopedia, "/wiki/" + key);
}

// QUrlQuery would leave a "+" as it is, and that arrives as a blank.
QUrl WebAddresses::results(QString const& words) const {
    return on(search, "/search?q=" + QUrl::toPercentEncoding(words));
}

QUrl WebAddresses::suggestions(QString const& words) const {
    return on(suggest, "/complete/search?output=toolbar&q=" + QUrl::toPercentEncoding(words));
}
