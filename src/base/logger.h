// The one log of the program: "log.txt" in the log folder, UTF-8, off unless the configuration or a command
// turns it on.
#pragma once
#include <atomic>
#include <chrono>
#include <cstdint>
#include <cstdio>
#include <initializer_list>
#include <mutex>
#include <sstream>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace mylb {

enum LogStatus { log_NORMAL, log_WARNING, log_ERROR };

enum class LogCommand { duration, appl };

class Logger {
public:
    static Logger* pMe;
    static Logger& me();
    static bool isReady() { return pMe != nullptr; }

    static constexpr wchar_t const* eol = L"\n";
    static constexpr wchar_t const* DATE_TIME_FORMAT = L"yyyy-mon-dd hh:mm:ss";
    static constexpr LogCommand duration =
        LogCommand::duration;                            // " (1,005 ms)" since the last mark, which it moves
    static constexpr LogCommand appl = LogCommand::appl; // "Nuvik>"

    std::atomic<bool> m_on = false;
    std::atomic<int> m_level = 0;            // callers write more detail from a level on
    std::atomic<bool> m_debugCopy = true;    // copies go to the Qt debug stream,
    std::atomic<bool> m_lineBuffered = true; // line by line, else write by write
    std::atomic<bool> m_console = false;     // copies go to the standard output

    Logger();
    ~Logger();
    Logger(Logger const&) = delete;

    // One entry of several parts: wide text, UTF-8 text, characters, numbers; a null text writes nothing.
    // While the log is off nothing is formatted. `println` ends the line.
    template<class... Parts>
    Logger& write(Parts const&... parts) {
        if (m_on.load(std::memory_order_relaxed)) writeParts({part(parts)...});
        return *this;
    }
    template<class... Parts>
    Logger& println(Parts const&... parts) {
        return write(parts..., eol);
    }

    // A line after a format: %s %S text, %c %C a character, %i %d %f a number, %% itself.
    template<class... Parts>
    void logf(char const* format, Parts const&... parts) {
        if (m_on.load(std::memory_order_relaxed)) writeFormat(format, {part(parts)...});
    }

    template<class Value>
    Logger& operator<<(Value const& value) {
        return write(value);
    }
    Logger& operator<<(std::wstringstream const& text) { return m_on ? write(text.str()) : *this; }
    Logger& operator<<(unsigned bits); // 32 digits, the highest bit first
    Logger& operator<<(LogCommand command);
    Logger& operator<<(LogStatus status); // as `status`, without its sound

    Logger& writeBits(uint64_t bits); // "{1.1...}", the lowest bit first
    Logger& log_line(wchar_t c, int length);
    Logger& log_date_time();

    // Sets the status and returns the one before; the application sounds a change to a warning or an error.
    LogStatus status(LogStatus status);

    void mark(); // `duration` counts from here

    void start(std::wstring const& path); // on an empty file
    void clear();
    std::wstring path() const;

    // Every write opens and closes the file, unless `open` holds it. False: the log is off, or has no file.
    bool open();
    void close();
    std::FILE* openFile(); // the one held, else one that the caller closes
    std::FILE* fopen(std::wstring_view name, char const* mode) const; // another file beside the log

private:
    using Part =
        std::variant<std::wstring_view, std::string_view, long long, unsigned long long, double, LogCommand>;

    static Part part(LogCommand command) { return command; }
    static Part part(std::wstring_view text) { return text; }
    static Part part(std::string_view text) { return text; }
    static Part part(wchar_t const* text) { return text ? std::wstring_view(text) : std::wstring_view(); }
    static Part part(char const* text) { return text ? std::string_view(text) : std::string_view(); }
    static Part part(wchar_t const& c) { return std::wstring_view(&c, 1); }
    static Part part(char const& c) { return std::string_view(&c, 1); }
    template<class Number>
    requires(std::is_arithmetic_v<Number> || std::is_enum_v<Number>) static Part part(Number const& number) {
        if constexpr (std::is_floating_point_v<Number>)
            return double(number);
        else if constexpr (std::is_unsigned_v<Number>)
            return static_cast<unsigned long long>(number);
        else
            return static_cast<long long>(number);
    }

    void writeParts(std::initializer_list<Part> parts);
    void writeFormat(char const* format, std::initializer_list<Part> parts);
    void writeText(std::wstring text);
    std::wstring toText(Part const& part);
    std::wstring toText(LogCommand);
    void copyToDebug(std::wstring const& text);

    std::atomic<LogStatus> m_status = log_NORMAL;
    std::atomic<std::chrono::steady_clock::time_point> m_mark;
    std::mutex mutable m_lock; // of the three below
    std::FILE* m_file = nullptr;
    std::wstring m_path;
    std::wstring m_debugLine;
};

} // namespace mylb
