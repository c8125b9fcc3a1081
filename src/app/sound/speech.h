// The voice of the system. Without one the program is silent.
#pragma once
#include "app/sound/voice.h"

#include <QThread>
#include <functional>
#include <string>
#include <vector>

class QSettings;

class Speech : public QObject {
    Q_OBJECT

public:
    static inline std::function<Voice*()> makeVoice = makeSystemVoice;

    explicit Speech(QObject* parent);
    ~Speech() override;

    // Texts are spoken one after the other. Forced: also while speech is switched off. False: nothing will be
    // heard.
    bool speak(QString const& text, bool force);
    void dropWaiting();  // the sentence it is in is finished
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
    void tell(std::function<void(Voice&)>); // in its thread

    VoiceSettings m_settings;
    bool m_isChanged = false, m_wasOn = false;
    QThread* m_pThread = nullptr; // both made when they are first needed
    Voice* m_pVoice = nullptr;
};

namespace nuvik {

QString textOnly(QString markup); // without tags, pictures and buttons
std::vector<std::wstring> getGreetings(bool withDay);

} // namespace nuvik
