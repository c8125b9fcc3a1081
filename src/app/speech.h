// The voice of the system. Without one the program is silent.
#pragma once
#include <QObject>
#include <QString>
#include <string>
#include <vector>

class QSettings;

class Speech : public QObject {
public:
    explicit Speech(QObject* parent);

    // Texts are spoken one after the other. Forced: also while speech is switched off. False: nothing will be
    // heard.
    bool speak(QString text, bool force);

    void readSettings(QSettings&);
    void writeSettings(QSettings&) const; // only while there is a voice
};

namespace nuvik {

QString textOnly(QString markup); // as it is spoken and copied
std::vector<std::wstring> getGreetings(bool withDay);

} // namespace nuvik
