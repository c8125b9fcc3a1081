// The bytes of a chess server become lines, wherever the packets were cut.
#pragma once
#include <QString>
#include <string>
#include <string_view>
#include <vector>

namespace online {

struct Line {
    enum Kind {
        whole,
        question,    // of the login, which has no line end
        prompt,      // the first one: the login is over
        continuation // begins with a backslash
    };
    Kind kind = whole;
    QString text;   // as it came
    QString joined; // of a continuation: the whole message so far

    bool operator==(Line const&) const = default;
};

class LineReader {
public:
    static constexpr int LONGEST_LINE = 64 * 1024; // the rest of a longer one is dropped

    std::vector<Line> read(std::string_view bytes);

private:
    enum class Telnet { text, command, option };

    bool isText(unsigned char byte);
    bool isQuestion() const;
    Line take(Line::Kind);

    std::string m_pending;
    QString m_message; // what a continuation would continue
    Telnet m_telnet = Telnet::text;
    bool m_isCut = false;
    bool m_sawPrompt = false; // from then on nothing is a question
};

} // namespace online
