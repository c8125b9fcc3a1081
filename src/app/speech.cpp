#include "app/speech.h"

#include "base/date.h"
#include "base/holidays.h"
#include "core/xbase.h"

#include <QRegularExpression>
#include <QSettings>
#include <QTextToSpeech>

bool Speech::start() {
    if (!m_pVoice) {
        m_pVoice = new QTextToSpeech(this);
        connect(m_pVoice, &QTextToSpeech::stateChanged, this, &Speech::speakNext);
        if (!m_name.isEmpty()) {
            for (QVoice const& voice : m_pVoice->availableVoices())
                if (voice.name() == m_name) m_pVoice->setVoice(voice);
            m_pVoice->setRate(m_rate);
            m_pVoice->setVolume(m_volume);
            m_pVoice->setPitch(m_pitch);
        }
    }
    return m_pVoice->state() != QTextToSpeech::BackendError;
}

bool Speech::speak(QString text, bool force) {
    if ((!force && !XBase::me()->m_speechOn) || !start()) return false;
    if (m_pVoice->volume() == 0) {
        if (force && MyEnv::pMe) MyEnv::pMe->note(L"Increase speech volume using menu Preference", 5);
        return false;
    }
    m_waiting += nuvik::textOnly(std::move(text)).replace("Nuvik", "N U V I K");
    speakNext();
    return true;
}

void Speech::speakNext() {
    if (m_pVoice->state() == QTextToSpeech::Ready && !m_waiting.isEmpty())
        m_pVoice->say(m_waiting.takeFirst());
}

void Speech::readSettings(QSettings const& settings) {
    m_name = settings.value("voice_name").toString();
    m_rate = settings.value("voice_rate", m_rate).toDouble();
    m_volume = settings.value("voice_volume", m_volume).toDouble();
    m_pitch = settings.value("voice_pitch", m_pitch).toDouble();
}

void Speech::writeSettings(QSettings& settings) const {
    if (!m_pVoice || m_pVoice->state() == QTextToSpeech::BackendError) return;
    settings.setValue("voice_name", m_pVoice->voice().name());
    settings.setValue("voice_rate", m_pVoice->rate());
    settings.setValue("voice_volume", m_pVoice->volume());
    settings.setValue("voice_pitch", m_pVoice->pitch());
}

QString nuvik::textOnly(QString markup) {
    static QRegularExpression const lineEnds(R"(\s*[\r\n]\s*)"), breaks(R"(\s*\((br|p)\)\s*)"),
        hidden(R"(\(button\).*?\(/button\)|\{[^{}]*\}|\(/?(h[1-4]|b|i|a|link|ul|li|space)\))");
    markup.replace(lineEnds, " ").replace(breaks, "\n").remove(hidden).replace("\\'", "'");
    return markup.trimmed();
}

std::vector<std::wstring> nuvik::getGreetings(bool withDay) {
    std::vector<std::wstring> out;
    mylb::MyDate now;
    now.now();
    if (withDay) mylb::getDayDescription(out, now);
    for (wchar_t const* text :
         {L"Hi", L"Hello", L"It is nice to meet you", L"Nice to see you", L"Pleased to meet you"})
        out.push_back(text);
    out.push_back(now.getHello());
    return out;
}
