// The voice of the system. Without one the program is silent.
#pragma once
#include <QObject>
#include <QStringList>
#include <string>
#include <vector>

class QSettings;
class QTextToSpeech;

class Speech : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    // Texts are spoken one after the other. Forced: also while speech is switched off. False: nothing will be
    // heard.
    bool speak(QString text, bool force);

    void readSettings(QSettings const&);
    void writeSettings(QSettings&) const; // only while there is a voice

private:
    bool start();
    void speakNext();

    QTextToSpeech* m_pVoice = nullptr; // made for the first text: asking the system for voices takes time
    QStringList m_waiting;
    QString m_name; // as stored: the voice and how it speaks
    double m_rate = 0, m_volume = 1, m_pitch = 0;
};

namespace nuvik {

QString textOnly(QString markup); // without tags, pictures and buttons
std::vector<std::wstring> getGreetings(bool withDay);

} // namespace nuvik
