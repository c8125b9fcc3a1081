// The voice of the system. Without one the program is silent.
#pragma once
#include <QStringList>
#include <QThread>
#include <string>
#include <vector>

class QSettings;
class QTextToSpeech;

struct VoiceSettings {
    QString name; // empty: the system's own voice, as it speaks
    double rate = 0, volume = 1, pitch = 0;
};
Q_DECLARE_METATYPE(VoiceSettings)

// Speaks in a thread of its own: a speech service that hangs must not hang the program.
class Voice : public QObject {
    Q_OBJECT

public:
    void say(QString const& text, VoiceSettings const&);

signals:
    void started(VoiceSettings); // as it really speaks

private:
    void start(VoiceSettings const&);
    void sayNext();

    QTextToSpeech* m_pSpeech = nullptr;
    QStringList m_waiting;
};

class Speech : public QObject {
    Q_OBJECT

public:
    explicit Speech(QObject* parent);
    ~Speech() override;

    // Texts are spoken one after the other. Forced: also while speech is switched off. False: nothing will be
    // heard.
    bool speak(QString const& text, bool force);

    void readSettings(QSettings const&);
    void writeSettings(QSettings&) const; // only when there is a voice

private:
    VoiceSettings m_settings;
    bool m_hasVoice = false;
    QThread* m_pThread = nullptr; // both made for the first text
    Voice* m_pVoice = nullptr;
};

namespace nuvik {

constexpr char16_t NO_TAG = u'\u200B'; // invisible; behind a bracket: no markup begins here

QString textOnly(QString markup); // without tags, pictures and buttons
std::vector<std::wstring> getGreetings(bool withDay);

} // namespace nuvik
