#include "core/search/searchtrace.h"

#include "base/text.h"
#include "core/play/engine.h"

namespace {

std::string shiftForLevel(int level) { return std::string(2 * (ROOT_LEVEL - level), ' '); }

std::string text(GAMEMOVE const& move) {
    std::wstring out;
    XEngine::pMe->m_pBoard->toString(out, XEngine::pMe->m_pGame->m_notation, move, L'-');
    return mylb::unicodeStringToStdString(out);
}

char letter(STONE side) { return side == STONE_X ? 'x' : 'o'; }

} // namespace

SearchTrace::SearchTrace(std::wstring const& path)
    : m_path(mylb::unicodeStringToStdString(path)) {
    restart();
}

void SearchTrace::restart() {
    m_file = std::ofstream(m_path);
    m_file << "<game>\n";
}

SearchTrace::~SearchTrace() { m_file << "</game>\n"; }

void SearchTrace::move(int level, GAMEMOVE const& move, char const* end) {
    m_file << shiftForLevel(level) << "<m move=\"" << text(move) << "\" f=\"" << move.value << "\" active=\""
           << move.active << "\" type=\"" << move.type << "\" level=\"" << level << '"' << end << '\n';
}

void SearchTrace::open(int level, GAMEMOVE const& candidate, bool followed) {
    move(level, candidate, followed ? ">" : "></m>");
}

void SearchTrace::close(int level, double value) {
    m_file << shiftForLevel(level) << "<res value=\"" << value << "\"/>\n"
           << shiftForLevel(level) << "</m>\n";
}

void SearchTrace::leaf(int level, GAMEMOVE const* moves, int count) {
    for (int i = 0; i < count; ++i) move(level, moves[i], "/>");
}

void SearchTrace::victory(int level, GAMEMOVE const& move, STONE side) {
    m_file << shiftForLevel(level) << "<victory move=\"" << text(move) << "\" stone=\"" << letter(side)
           << "\"/>\n";
}

void SearchTrace::noMoves(int level, STONE side) {
    m_file << shiftForLevel(level) << "<stone side=\"" << letter(side) << "\" value=\"no moves\"/>\n";
}
