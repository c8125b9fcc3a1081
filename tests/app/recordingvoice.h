// Stands for the speech service, so that no test starts the real one.
#pragma once
#include "app/sound/speech.h"

#include <atomic>
#include <memory>
#include <mutex>

// What the speech service is like, and what it has said.
struct SpeechRecord {
    std::atomic<bool> isThere = true, hangs = false, staysInSentence = false;
    std::mutex mutex; // over the rest
    QStringList said;
    VoiceSettings spokenWith;
};

class RecordingVoice : public Voice {
public:
    explicit RecordingVoice(std::shared_ptr<SpeechRecord> record)
        : m_record(std::move(record)) {}

protected:
    bool connectService() override {
        while (m_record->hangs) QThread::msleep(1);
        return m_record->isThere;
    }
    void use(VoiceSettings const& settings) override { m_settings = settings; }
    VoiceList voices() const override {
        QStringList const names{"Ann", "Ben", "Cleo"};
        return {names, names.contains(m_settings.name) ? m_settings.name : "Default"};
    }
    bool isSpeaking() const override { return m_record->staysInSentence; }
    void utter(QString const& text) override {
        std::lock_guard const lock(m_record->mutex);
        m_record->said += text;
        m_record->spokenWith = m_settings;
    }

private:
    std::shared_ptr<SpeechRecord> m_record;
    VoiceSettings m_settings;
};

inline std::shared_ptr<SpeechRecord> recordSpeech() {
    auto const record = std::make_shared<SpeechRecord>();
    Speech::makeVoice = [record] { return new RecordingVoice(record); };
    return record;
}
