#include "core/search/searchtrace.h"

#include "base/text.h"
#include "core/play/engine.h"

#include <QByteArray>

namespace {

std::string attribute(char const* name, std::string const& value) {
    return std::string(" ") + name + "=\"" + value + '"';
}

std::string number(double value) { return QByteArray::number(value).toStdString(); }

std::string text(GAMEMOVE const& move) {
    std::wstring out;
    XEngine::pMe->m_pBoard->toString(out, XEngine::pMe->m_pGame->m_notation, move, L'-');
    return mylb::unicodeStringToStdString(out);
}

std::string letter(STONE side) { return side == STONE_X ? "x" : "o"; }

} // namespace

SearchTrace::SearchTrace(std::wstring const& path)
    : m_path(mylb::unicodeStringToStdString(path)) {
    restart();
}

void SearchTrace::restart() {
    m_file.close();
    m_file.open(m_path);
    m_bytes = m_openLevels = 0;
    write(ROOT_LEVEL, "<game>");
}

SearchTrace::~SearchTrace() { write(ROOT_LEVEL, "</game>"); }

bool SearchTrace::isFull() const {
    constexpr size_t ROOM_FOR_ENDS = 10'000;
    return m_bytes + ROOM_FOR_ENDS > MOST_BYTES || !m_file;
}

void SearchTrace::write(int level, std::string_view text) {
    std::string const shift(2 * (ROOT_LEVEL - level), ' ');
    m_file << shift << text << '\n';
    m_bytes += shift.size() + text.size() + 1;
}

void SearchTrace::line(std::string_view text) { write(ROOT_LEVEL, text); }

void SearchTrace::move(int level, GAMEMOVE const& move, char const* end) {
    write(level, "<m" + attribute("move", text(move)) + attribute("f", number(move.value)) +
                     attribute("active", std::to_string(move.active != 0)) +
                     attribute("type", std::to_string(move.type)) +
                     attribute("level", std::to_string(level)) + end);
}

void SearchTrace::open(int level, GAMEMOVE const& candidate, bool followed) {
    if (isFull()) return;
    move(level, candidate, followed ? ">" : "></m>");
    if (followed) m_openLevels |= 1u << level;
}

void SearchTrace::close(int level, double value) {
    if (!(m_openLevels & 1u << level)) return;
    m_openLevels ^= 1u << level;
    write(level, "<res" + attribute("value", number(value)) + "/>");
    write(level, "</m>");
}

void SearchTrace::leaf(int level, GAMEMOVE const* moves, int count) {
    for (int i = 0; i < count && !isFull(); ++i) move(level, moves[i], "/>");
}

void SearchTrace::victory(int level, GAMEMOVE const& move, STONE side) {
    if (isFull()) return;
    write(level, "<victory" + attribute("move", text(move)) + attribute("stone", letter(side)) + "/>");
}

void SearchTrace::noMoves(int level, STONE side) {
    if (isFull()) return;
    write(level, "<stone" + attribute("side", letter(side)) + attribute("value", "no moves") + "/>");
}
