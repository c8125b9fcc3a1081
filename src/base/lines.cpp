#include "base/lines.h"

#include "base/text.h"

#include <QBuffer>
#include <QFile>
#include <QTextCodec>

#include <algorithm>

namespace mylb {

static constexpr int MIB_UTF8 = 106;
static constexpr size_t LONGEST_LINE = 4'000'000;

std::unique_ptr<QIODevice> openText(std::wstring const& path) {
    auto file = std::make_unique<QFile>(QString::fromStdWString(path));
    if (!file->open(QIODevice::ReadOnly)) return file;
    QTextCodec* const codec = QTextCodec::codecForUtfText(file->peek(4), nullptr); // by its first mark
    if (!codec || codec->mibEnum() == MIB_UTF8) return file;
    auto buffer = std::make_unique<QBuffer>();
    buffer->setData(codec->toUnicode(file->readAll()).toUtf8());
    buffer->open(QIODevice::ReadOnly);
    return buffer;
}

TextLines::TextLines() = default;
TextLines::~TextLines() = default;

bool TextLines::open(std::wstring const& path) {
    close();
    m_device = mylb::openText(path);
    return m_device->isOpen();
}

void TextLines::openText(std::wstring_view text) {
    close();
    auto buffer = std::make_unique<QBuffer>();
    buffer->setData(QByteArray::fromStdString(unicodeStringToStdString(text)));
    buffer->open(QIODevice::ReadOnly);
    m_device = std::move(buffer);
}

void TextLines::close() {
    m_device.reset();
    m_fault.clear();
    m_next = std::string::npos;
}

void TextLines::rewind() {
    if (m_device) m_device->seek(0);
    m_next = std::string::npos;
}

int64_t TextLines::position() const {
    if (m_next != std::string::npos) return m_start + int64_t(m_next);
    return m_device ? m_device->pos() : 0;
}

std::wstring TextLines::error() const { return m_device ? m_device->errorString().toStdWString() : L""; }

static void decode(std::string_view bytes, std::wstring& line) {
    auto const widen = [](char c) { return wchar_t(static_cast<unsigned char>(c)); };
    line.resize(bytes.size());
    std::transform(bytes.begin(), bytes.end(), line.begin(), widen); // right for ASCII and for Latin-1
    if (std::all_of(bytes.begin(), bytes.end(), [](char c) { return !(c & 0x80); })) return;

    QTextCodec::ConverterState state;
    QString const text =
        QTextCodec::codecForMib(MIB_UTF8)->toUnicode(bytes.data(), int(bytes.size()), &state);
    if (!state.invalidChars && !state.remainingChars) line = text.toStdWString();
}

// Up to the next line feed, and without it.
bool TextLines::fill() {
    m_bytes.clear();
    m_start = m_device ? m_device->pos() : 0;
    char piece[4096];
    size_t lineStart = 0; // old files end their lines with CR alone
    while (m_device && (m_bytes.empty() || m_bytes.back() != '\n')) {
        qint64 const length = m_device->readLine(piece, sizeof piece);
        if (length <= 0) break;
        m_bytes.append(piece, size_t(length));
        size_t const end = std::string_view(piece, size_t(length)).rfind('\r');
        if (end != std::string::npos) lineStart = m_bytes.size() - size_t(length) + end;
        if (m_bytes.size() - lineStart < LONGEST_LINE) continue;
        m_fault = L"This is no text file: it has a line of more than " +
                  std::to_wstring(LONGEST_LINE / 1'000'000) + L" million letters";
        m_device->close();
        return false;
    }
    if (m_bytes.empty()) return false;
    if (m_bytes.ends_with('\n')) m_bytes.pop_back();
    while (m_bytes.ends_with('\r')) m_bytes.pop_back();
    m_next = 0;
    return true;
}

bool TextLines::next(std::wstring& line) {
    if (m_next == std::string::npos && !fill()) return false;
    size_t const end = m_bytes.find('\r', m_next);
    decode(std::string_view(m_bytes).substr(m_next, end - m_next), line);
    m_next = end == std::string::npos ? end : end + 1;
    return true;
}

} // namespace mylb
