#include "online/lines.h"

#include <utility>

namespace online {

namespace {

constexpr unsigned char TELNET_COMMAND = 255, FIRST_WITH_OPTION = 251, LAST_WITH_OPTION = 254;
constexpr std::string_view PROMPT = "fics% ";

} // namespace

std::vector<Line> LineReader::read(std::string_view bytes) {
    std::vector<Line> lines;
    for (char const byte : bytes) {
        if (!isText(byte)) continue;
        if (byte == '\n') {
            if (!m_isCut) lines.push_back(take(Line::whole));
            m_isCut = false;
            continue;
        }
        if (m_isCut) continue;
        m_pending += byte;
        if (m_pending == PROMPT) {
            m_pending.clear();
            if (!std::exchange(m_sawPrompt, true)) lines.push_back({Line::prompt, {}, {}});
        } else if (!m_sawPrompt && isQuestion()) {
            lines.push_back(take(Line::question));
        } else if (m_pending.size() == LONGEST_LINE) {
            lines.push_back(take(Line::whole));
            m_isCut = true;
        }
    }
    return lines;
}

bool LineReader::isText(unsigned char byte) {
    switch (m_telnet) {
    case Telnet::command:
        m_telnet = byte >= FIRST_WITH_OPTION && byte <= LAST_WITH_OPTION ? Telnet::option : Telnet::text;
        return false;
    case Telnet::option: m_telnet = Telnet::text; return false;
    case Telnet::text: break;
    }
    if (byte == TELNET_COMMAND) m_telnet = Telnet::command;
    return byte != TELNET_COMMAND && byte != '\r' && byte != '\a' && byte != '\0';
}

bool LineReader::isQuestion() const {
    return m_pending == "login: " || m_pending == "password: " ||
           (m_pending.starts_with("Press return to enter the ") && m_pending.ends_with("\":"));
}

Line LineReader::take(Line::Kind kind) {
    Line line{kind, QString::fromStdString(m_pending), {}};
    m_pending.clear();
    if (!line.text.startsWith("\\ ")) {
        m_message = line.text;
        return line;
    }
    line.kind = Line::continuation;
    if (m_message.trimmed().isEmpty()) return line; // it must never be the beginning of a message
    if (!m_message.endsWith(' ')) m_message += ' ';
    line.joined = m_message = (m_message + line.text.mid(1).trimmed()).left(LONGEST_LINE);
    return line;
}

} // namespace online
