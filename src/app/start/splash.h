// The picture shown while the program starts.
#pragma once
#include <QSplashScreen>

class MySplash : public QSplashScreen {
public:
    MySplash();
    void setMessage(QString const&);
};
