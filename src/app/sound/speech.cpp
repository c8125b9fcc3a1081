#include "app/sound/speech.h"

#include "base/aswritten.h"
#include "base/date.h"
#include "base/holidays.h"
#include "base/text.h"
#include "core/play/shownote.h"
#include "core/play/xbase.h"

#include <QRegularExpression>
#include <QSettings>
#include <utility>

namespace {

struct Number {
    char const* key;
    double VoiceSettings::*value;
    double lowest; // the highest is 1
};
constexpr Number NUMBERS[] = {{"voice_rate", &VoiceSettings::rate, -1},
                              {"voice_volume", &VoiceSettings::volume, 0},
                              {"voice_pitch", &VoiceSettings::pitch, -1}};
constexpr char NAME_KEY[] = "voice_name";

} // namespace

Speech::Speech(QObject* parent)
    : QObject(parent) {
    qRegisterMetaType<VoiceList>();
}

bool Speech::speak(QString const& text, bool force) {
    if (!force && !XBase::me()->m_speechOn) return false;
    if (m_settings.volume == 0) {
        if (force) nuvik::showNote(L"Increase speech volume using menu Preference");
        return false;
    }
    m_wasOn = XBase::me()->m_speechOn;
    m_isWanted |= force;
    if (force) dropWaiting();
    QString const spelt = nuvik::textOnly(text).replace("Nuvik", "N U V I K");
    tell([spelt, settings = m_settings](Voice& voice) { voice.say(spelt, settings); });
    return true;
}

void Speech::dropWaiting() {
    if (m_pVoice) tell(&Voice::dropWaiting);
}

void Speech::followSwitch() {
    bool const isOn = XBase::me()->m_speechOn;
    if (std::exchange(m_wasOn, isOn) && !isOn) dropWaiting();
}

void Speech::setVoice(VoiceSettings const& settings) {
    m_isChanged |= settings != m_settings;
    m_settings = settings;
}

void Speech::askForVoices() {
    tell([settings = m_settings](Voice& voice) { voice.list(settings); });
}

void Speech::tell(std::function<void(Voice&)> task) {
    if (!m_pVoice) {
        m_pVoice = makeVoice();
        connect(m_pVoice, &Voice::listed, this, &Speech::voicesFound);
        connect(m_pVoice, &Voice::missing, this, &Speech::onMissing);
        m_thread.start(m_pVoice);
    }
    QMetaObject::invokeMethod(m_pVoice, [voice = m_pVoice, task = std::move(task)] { task(*voice); });
}

// Who asked for it hears why it stays silent; the remarks of every move don't matter so much.
void Speech::onMissing() {
    if (std::exchange(m_isWanted, false)) nuvik::showNote(L"No speech service answers on this computer");
    emit serviceMissing();
}

void Speech::readSettings(QSettings const& settings) {
    m_settings = {settings.value(NAME_KEY).toString()};
    for (auto const& [key, value, lowest] : NUMBERS) {
        bool isNumber = false;
        double const stored = settings.value(key).toDouble(&isNumber);
        if (isNumber && stored >= lowest && stored <= 1) m_settings.*value = stored;
    }
}

void Speech::writeSettings(QSettings& settings) const {
    if (!m_isChanged) return;
    settings.setValue(NAME_KEY, m_settings.name);
    for (Number const& number : NUMBERS) settings.setValue(number.key, m_settings.*number.value);
}

QString nuvik::textOnly(QString markup) {
    static QRegularExpression const lineEnds(R"(\s*[\r\n]\s*)"),
        breaks(R"(\s*\((br|p|hr|/board|show_stone_total)\)\s*)"),
        hidden(
            R"(\(button\).*?\(/button\)|\{(?!\x{200B})[^{}]*\}|\((board|fun)( [^()]*)?\)|\(/?(h[1-4]|title|small|center|b|i|a|link|ul|li|space|show_stone_total)\))");
    markup.replace(lineEnds, " ")
        .replace(breaks, "\n")
        .remove(hidden)
        .replace("\\'", "'")
        .remove(QChar(int(mylb::NO_TAG)));
    return markup.trimmed();
}

std::vector<std::wstring> nuvik::getGreetings(bool withDay) {
    std::vector<std::wstring> out;
    mylb::MyDate now;
    now.now();
    if (withDay) mylb::getDayDescription(out, now);
    for (std::wstring& text : out) mylb::replacein(text, L"<br>", L"\n");
    for (wchar_t const* text :
         {L"Hi", L"Hello", L"It is nice to meet you", L"Nice to see you", L"Pleased to meet you"})
        out.push_back(text);
    out.push_back(now.getHello());
    return out;
}
