#include "base/textfile.h"

#include "base/applbase.h"
#include "base/files.h"
#include "base/logger.h"
#include "base/text.h"

namespace mylb {

static constexpr int PASSES = 100;

bool MyTextFile::onLine(std::wstring&) { return true; }
void MyTextFile::decodeLine(std::wstring&) {}
void MyTextFile::onClose() {}

bool MyTextFile::readFile(std::wstring const& path) {
    if (!open(path)) {
        if (!Logger::isReady()) return false;
        bool const on = Logger::me().m_on.exchange(true); // a missing file is told in any case
        Logger::me().println(L"MyTextFile>Cannot open file: ", path);
        Logger::me().m_on = on;
        return false;
    }
    while (readLine()) {
    }
    std::wstring const fault = m_lines.fault();
    close();
    if (!fault.empty() && Logger::isReady()) Logger::me().println(fault, L": ", path);
    return fault.empty();
}

bool MyTextFile::open(std::wstring const& path) {
    if (!path.starts_with(L':')) {
        m_path = path;
        m_folder = getFolderForFilePath(path, true);
    }
    m_lineNo = m_lineCount = 0;
    m_inBlock = false;
    return m_lines.open(path);
}

void MyTextFile::close() {
    onClose();
    m_lines.close();
}

bool MyTextFile::readLine() {
    while (m_lines.next(m_line)) {
        ++m_lineNo;
        if (isInBlock()) continue;
        m_line.erase(std::min(m_line.find_first_of(m_commentChars), m_line.size()));
        if (m_trim) m_line = trim(m_line);
        if (m_skipEmpty && m_line.empty()) continue;
        if (m_lowerCase) m_line = lowerCase(m_line);
        if (m_decode) decode();
        return (m_variables && define()) || onLine(m_line);
    }
    return false;
}

// The lines that hold the marks belong to the block.
bool MyTextFile::isInBlock() {
    if (m_blockBegin.empty()) return false;
    bool const wasInBlock = m_inBlock;
    m_inBlock = m_line.find(wasInBlock ? m_blockEnd : m_blockBegin) == m_line.npos ? wasInBlock : !wasInBlock;
    return wasInBlock || m_inBlock;
}

void MyTextFile::decode() {
    decodeLine(m_line);
    if (m_line.find(L'$') == m_line.npos) return; // every variable has one
    replace(m_line, L"${FILE}", m_path, PASSES);
    replace(m_line, L"${FOLDER}", m_folder, PASSES);
    MyApplBase const* application = MyApplBase::_current;
    if (!application) return;
    replace(m_line, L"${APPLNAME}", application->m_name, PASSES);
    replace(m_line, L"${APPL_FOLDER}", application->m_installFolder, PASSES);
    application->decode(m_line);
}

bool MyTextFile::define() {
    if (m_line.find(L"${") != m_line.npos)
        for (auto const& [reference, value] : m_vars) replace(m_line, reference, value, PASSES);
    size_t const equals = m_line.find(L'=', 1);
    if (!m_line.starts_with(L'.') || equals == m_line.npos) return false;
    m_vars[L"${" + m_line.substr(1, equals - 1) + L"}"] = m_line.substr(equals + 1);
    return true;
}

bool MyTextFile::readLine(int n) {
    if (n < 1) return false;
    m_lines.rewind();
    for (m_lineNo = 0; m_lineNo < n - 1; ++m_lineNo)
        if (!m_lines.next(m_line)) return false;
    readLine();
    return true;
}

int MyTextFile::countLines() {
    if (!m_lineCount)
        while (m_lines.next(m_line)) ++m_lineCount;
    return m_lineCount;
}

} // namespace mylb
