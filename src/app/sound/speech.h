// The voice of the system. Without one the program is silent.
#pragma once
#include "app/sound/ownthread.h"
#include "app/sound/voice.h"

#include <functional>
#include <string>
#include <vector>

class QSettings;

class Speech : public QObject {
    Q_OBJECT

public:
    static inline std::function<Voice*()> makeVoice = makeSystemVoice;

    explicit Speech(QObject* parent);

    // Texts are spoken one after the other; the oldest of many that wait is left out. Forced: next, and also
    // while speech is switched off. False: nothing will be heard.
    bool speak(QString const& text, bool force);
    void followSwitch(); // drops what waits, if speech has just been switched off

    VoiceSettings const& voice() const { return m_settings; }
    void setVoice(VoiceSettings const&);
    void askForVoices(); // one of the signals answers, unless the service hangs

    void readSettings(QSettings const&);
    void writeSettings(QSettings&) const; // only a voice that the person has changed

signals:
    void voicesFound(VoiceList const&);
    void serviceMissing();

private:
    void dropWaiting();                     // the sentence it is in is finished
    void tell(std::function<void(Voice&)>); // in its thread
    void onMissing();

    VoiceSettings m_settings;
    bool m_isChanged = false, m_wasOn = false;
    bool m_isWanted = false; // a text that the person has asked for
    OwnThread m_thread;
    Voice* m_pVoice = nullptr; // made when it is first needed
};

namespace nuvik {

QString textOnly(QString markup); // without tags, pictures and buttons
std::vector<std::wstring> getGreetings(bool withDay);

} // namespace nuvik
