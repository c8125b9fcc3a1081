#include "app/start/splash.h"

#include <QGuiApplication>
#include <QScreen>

// Half as wide or half as high as the screen.
static QPixmap picture() {
    QSize const half = QGuiApplication::primaryScreen()->size() / 2;
    return QPixmap(":/images/splash/main.jpeg").scaled(half, Qt::KeepAspectRatio, Qt::SmoothTransformation);
}

MySplash::MySplash()
    : QSplashScreen(picture()) {
    show();
    setMessage("Loading resources ...");
}

void MySplash::setMessage(QString const& text) {
    showMessage("<h1><font color='white'>" + text.toHtmlEscaped() + "</font></h1>",
                Qt::AlignCenter | Qt::AlignBottom, Qt::black);
}
