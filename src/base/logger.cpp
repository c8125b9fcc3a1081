#include "base/logger.h"

#include "base/applbase.h"
#include "base/date.h"
#include "base/files.h"
#include "base/text.h"

#include <QDebug>
#include <algorithm>
#include <bitset>
#include <cassert>
#include <cstdio>

namespace mylb {

namespace {

constexpr int MAX_LINE_OF_CHARACTERS = 79;

// 1234567 as "1,234,567"
std::wstring grouped(long long value) {
    std::wstring text = std::to_wstring(value);
    for (int i = int(text.size()) - 3; i > 0; i -= 3) text.insert(size_t(i), 1, L',');
    return text;
}

std::FILE* append(std::wstring const& path) { return path.empty() ? nullptr : wfopen(path, "a"); }

} // namespace

Logger* Logger::pMe = nullptr;

Logger& Logger::me() {
    assert(pMe != nullptr);
    return *pMe;
}

Logger::Logger() {
    assert(pMe == nullptr);
    pMe = this;
    mark();
}

Logger::~Logger() {
    close();
    pMe = nullptr;
}

void Logger::mark() { m_mark = std::chrono::steady_clock::now(); }

std::wstring Logger::toText(Part const& part) {
    return std::visit(
        [this](auto value) -> std::wstring {
            using Value = decltype(value);
            if constexpr (std::is_same_v<Value, std::wstring_view>)
                return std::wstring(value);
            else if constexpr (std::is_same_v<Value, std::string_view>)
                return stdStringToUnicodeString(value);
            else if constexpr (std::is_same_v<Value, LogCommand>)
                return toText(value);
            else
                return (std::wostringstream() << value).str();
        },
        part);
}

void Logger::writeParts(std::initializer_list<Part> parts) {
    std::wstring text;
    for (Part const& part : parts) text += toText(part);
    writeText(text);
}

void Logger::writeFormat(char const* format, std::initializer_list<Part> parts) {
    std::wstring text;
    auto next = parts.begin();
    for (char const* c = format; *c; ++c) {
        if (*c != '%') {
            text += wchar_t(static_cast<unsigned char>(*c));
            continue;
        }
        if (!*++c) break;
        if (std::string_view("CScsidf").find(*c) == std::string_view::npos) {
            text += wchar_t(*c);
        } else if (next != parts.end()) {
            auto const* code = std::get_if<long long>(&*next);
            text += code && (*c == 'c' || *c == 'C') ? std::wstring(1, wchar_t(*code)) : toText(*next);
            ++next;
        }
    }
    writeText(text + eol);
}

void Logger::writeText(std::wstring text) {
    std::erase(text, L'\r');
    std::string const bytes = unicodeStringToStdString(text);

    std::lock_guard const lock(m_lock);
    if (m_console) std::fwrite(bytes.data(), 1, bytes.size(), stdout);
    if (std::FILE* file = m_file ? m_file : append(m_path)) {
        std::fwrite(bytes.data(), 1, bytes.size(), file);
        file == m_file ? std::fflush(file) : std::fclose(file);
    }
    if (m_debugCopy) copyToDebug(text);
}

void Logger::copyToDebug(std::wstring const& text) {
    auto show = [](std::wstring const& line) { qDebug().noquote() << QString::fromStdWString(line); };
    if (!m_lineBuffered) return show(text);
    m_debugLine += text;
    size_t start = 0;
    for (size_t end; (end = m_debugLine.find(L'\n', start)) != std::wstring::npos; start = end + 1)
        show(m_debugLine.substr(start, end - start));
    m_debugLine.erase(0, start);
}

Logger& Logger::operator<<(unsigned bits) { return m_on ? write(std::bitset<32>(bits).to_string()) : *this; }

Logger& Logger::operator<<(LogCommand command) {
    if (!m_on && command == duration) mark();
    return write(command);
}

std::wstring Logger::toText(LogCommand command) {
    if (command == appl) return MyApplBase::_current ? MyApplBase::_current->m_name + L">" : L"";
    auto const now = std::chrono::steady_clock::now();
    auto const passed = std::chrono::duration_cast<std::chrono::milliseconds>(now - m_mark.exchange(now));
    return L" (" + grouped(passed.count()) + L" ms)";
}

Logger& Logger::operator<<(LogStatus status) {
    m_status = status;
    return *this;
}

Logger& Logger::writeBits(uint64_t bits) {
    if (!m_on) return *this;
    std::string text = std::bitset<64>(bits).to_string('.', '1');
    std::ranges::reverse(text);
    return write("{", text, "}");
}

Logger& Logger::log_line(wchar_t c, int length) {
    int const count = std::clamp(length, 1, MAX_LINE_OF_CHARACTERS) - 1;
    return m_on ? write(std::wstring(size_t(count), c), eol, eol) : *this;
}

Logger& Logger::log_date_time() {
    if (!m_on) return *this;
    MyDate date;
    date.now();
    return println(date.toString(DATE_TIME_FORMAT));
}

LogStatus Logger::status(LogStatus status) {
    LogStatus const before = m_status.exchange(status);
    if (status == before || !MyApplBase::_current) return before;
    if (status == log_ERROR) MyApplBase::_current->playErrorSound();
    if (status == log_WARNING) MyApplBase::_current->playWarningSound();
    return before;
}

void Logger::start(std::wstring const& path) {
    {
        std::lock_guard const lock(m_lock);
        m_path = path;
    }
    clear();
}

void Logger::clear() {
    close();
    std::lock_guard const lock(m_lock);
    m_debugLine.clear();
    if (std::FILE* file = m_path.empty() ? nullptr : wfopen(m_path, "w")) std::fclose(file);
}

std::wstring Logger::path() const {
    std::lock_guard const lock(m_lock);
    return m_path;
}

bool Logger::open() {
    std::lock_guard const lock(m_lock);
    if (m_on && !m_file) m_file = append(m_path);
    return m_file;
}

void Logger::close() {
    std::lock_guard const lock(m_lock);
    if (m_file) std::fclose(m_file);
    m_file = nullptr;
}

std::FILE* Logger::openFile() {
    std::lock_guard const lock(m_lock);
    return m_file ? m_file : append(m_path);
}

std::FILE* Logger::fopen(std::wstring_view name, char const* mode) const {
    std::wstring const log = path();
    return log.empty() ? nullptr : wfopen(getPathForFolderName(getFolderForFilePath(log, true), name), mode);
}

} // namespace mylb
