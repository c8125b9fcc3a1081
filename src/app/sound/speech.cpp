#include "app/sound/speech.h"

#include "base/date.h"
#include "base/holidays.h"
#include "core/play/xbase.h"

#include <QRegularExpression>
#include <QSettings>
#include <QTextToSpeech>

void Voice::start(VoiceSettings const& settings) {
    m_pSpeech = new QTextToSpeech(this);
    connect(m_pSpeech, &QTextToSpeech::stateChanged, this, &Voice::sayNext);
    if (!settings.name.isEmpty()) {
        for (QVoice const& voice : m_pSpeech->availableVoices())
            if (voice.name() == settings.name) m_pSpeech->setVoice(voice);
        m_pSpeech->setRate(settings.rate);
        m_pSpeech->setVolume(settings.volume);
        m_pSpeech->setPitch(settings.pitch);
    }
    if (m_pSpeech->state() != QTextToSpeech::BackendError)
        emit started({m_pSpeech->voice().name(), m_pSpeech->rate(), m_pSpeech->volume(), m_pSpeech->pitch()});
}

void Voice::say(QString const& text, VoiceSettings const& settings) {
    if (!m_pSpeech) start(settings);
    m_waiting += text;
    sayNext();
}

void Voice::sayNext() {
    if (m_pSpeech->state() == QTextToSpeech::Ready && !m_waiting.isEmpty())
        m_pSpeech->say(m_waiting.takeFirst());
}

Speech::Speech(QObject* parent)
    : QObject(parent) {
    qRegisterMetaType<VoiceSettings>();
}

Speech::~Speech() {
    constexpr unsigned long PATIENCE = 300; // milliseconds
    if (!m_pThread) return;
    m_pThread->quit();
    if (m_pThread->wait(PATIENCE)) delete m_pThread; // else it ends with the program
}

bool Speech::speak(QString const& text, bool force) {
    if (!force && !XBase::me()->m_speechOn) return false;
    if (m_settings.volume == 0) {
        if (force && MyEnv::pMe) MyEnv::pMe->note(L"Increase speech volume using menu Preference", 5);
        return false;
    }
    if (!m_pThread) {
        m_pThread = new QThread;
        m_pVoice = new Voice;
        m_pVoice->moveToThread(m_pThread);
        connect(m_pThread, &QThread::finished, m_pVoice, &QObject::deleteLater);
        connect(m_pVoice, &Voice::started, this, [this](VoiceSettings const& settings) {
            m_settings = settings;
            m_hasVoice = true;
        });
        m_pThread->start();
    }
    QString const spelt = nuvik::textOnly(text).replace("Nuvik", "N U V I K");
    QMetaObject::invokeMethod(
        m_pVoice, [voice = m_pVoice, spelt, settings = m_settings] { voice->say(spelt, settings); });
    return true;
}

void Speech::readSettings(QSettings const& settings) {
    m_settings.name = settings.value("voice_name").toString();
    m_settings.rate = settings.value("voice_rate", 0).toDouble();
    m_settings.volume = settings.value("voice_volume", 1).toDouble();
    m_settings.pitch = settings.value("voice_pitch", 0).toDouble();
}

void Speech::writeSettings(QSettings& settings) const {
    if (!m_hasVoice) return;
    settings.setValue("voice_name", m_settings.name);
    settings.setValue("voice_rate", m_settings.rate);
    settings.setValue("voice_volume", m_settings.volume);
    settings.setValue("voice_pitch", m_settings.pitch);
}

QString nuvik::textOnly(QString markup) {
    static QRegularExpression const lineEnds(R"(\s*[\r\n]\s*)"), breaks(R"(\s*\((br|p)\)\s*)"),
        hidden(R"(\(button\).*?\(/button\)|\{[^{}]*\}|\(/?(h[1-4]|b|i|a|link|ul|li|space)\))");
    markup.replace(lineEnds, " ")
        .replace(breaks, "\n")
        .remove(hidden)
        .replace("\\'", "'")
        .remove(QChar(NO_TAG));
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
