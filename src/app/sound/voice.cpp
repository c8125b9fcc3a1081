#include "app/sound/voice.h"

#include <QTextToSpeech>
#include <algorithm>
#include <memory>

void Voice::say(QString const& text, VoiceSettings const& settings) {
    constexpr int MOST_WAITING = 4;
    if (!connectService()) return emit missing();
    use(settings);
    m_waiting += text;
    if (m_waiting.size() > MOST_WAITING) m_waiting.removeFirst(); // moves come faster than they are spoken
    sayNext();
}

void Voice::list(VoiceSettings const& settings) {
    if (!connectService()) return emit missing();
    use(settings);
    emit listed(voices());
}

void Voice::sayNext() {
    if (!m_waiting.isEmpty() && !isSpeaking()) utter(m_waiting.takeFirst());
}

namespace {

class SystemVoice : public Voice {
protected:
    bool connectService() override {
        if (m_pSpeech && isAlive()) return true;
        if (m_pSpeech && !m_wasAlive) return false; // asking again would take seconds, for every text
        dropWaiting();
        m_pSpeech.reset(); // the old connection ends first
        m_pSpeech = std::make_unique<QTextToSpeech>();
        m_inUse = {};
        connect(m_pSpeech.get(), &QTextToSpeech::stateChanged, this, &SystemVoice::sayNext);
        m_wasAlive = isAlive();
        if (m_wasAlive) chooseEnglish();
        return m_wasAlive;
    }

    // What the person has never changed stays as the system has it.
    void use(VoiceSettings const& wanted) override {
        if (wanted.name != m_inUse.name)
            for (QVoice const& voice : m_pSpeech->availableVoices())
                if (voice.name() == wanted.name) m_pSpeech->setVoice(voice);
        if (wanted == m_inUse) return;
        m_pSpeech->setRate(wanted.rate);
        m_pSpeech->setVolume(wanted.volume);
        m_pSpeech->setPitch(wanted.pitch);
        m_inUse = wanted;
    }

    VoiceList voices() const override {
        VoiceList list{{}, m_pSpeech->voice().name()};
        for (QVoice const& voice : m_pSpeech->availableVoices()) list.names += voice.name();
        return list;
    }

    bool isSpeaking() const override { return m_pSpeech->state() != QTextToSpeech::Ready; }
    void utter(QString const& text) override { m_pSpeech->say(text); }

private:
    // The texts are English, whatever the desktop speaks, and Qt offers only the voices of one locale.
    void chooseEnglish() {
        QLocale const english(QLocale::English, QLocale::UnitedStates);
        if (m_pSpeech->locale().language() == QLocale::English) return;
        if (!m_pSpeech->availableLocales().contains(english)) return;
        m_pSpeech->setLocale(english);
        // Qt takes the first, which may be a comic one: such have additions to their names.
        QVector<QVoice> const all = m_pSpeech->availableVoices();
        auto const plain =
            std::ranges::min_element(all, {}, [](QVoice const& voice) { return voice.name().size(); });
        if (plain != all.end()) m_pSpeech->setVoice(*plain);
    }

    // Qt doesn't notice that a service has died, and asking such a one for a value crashes. But it confirms
    // no setting.
    bool isAlive() {
        if (m_pSpeech->state() == QTextToSpeech::BackendError) return false;
        bool isConfirmed = false;
        QObject const listener;
        connect(m_pSpeech.get(), &QTextToSpeech::pitchChanged, &listener, [&] { isConfirmed = true; });
        m_pSpeech->setPitch(m_inUse.pitch);
        return isConfirmed;
    }

    std::unique_ptr<QTextToSpeech> m_pSpeech;
    VoiceSettings m_inUse;
    bool m_wasAlive = false;
};

} // namespace

Voice* makeSystemVoice() { return new SystemVoice; }
