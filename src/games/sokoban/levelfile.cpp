#include "games/sokoban/levelfile.h"

#include "base/logger.h"
#include "base/text.h"
#include "base/textfile.h"
#include "games/sokoban/level.h"

#include <algorithm>
#include <utility>

namespace sokoban {

namespace {

std::wstring const FOLDER = L":/resources/sokoban/";

// Reads the names of the built-in sets' files.
class SokobanGroupFile : public mylb::MyTextFile {
public:
    SokobanGroupFile() { m_commentChars = L";"; }

    std::vector<SokobanGroup> m_sets;

private:
    bool onLine(std::wstring& line) override {
        m_sets.emplace_back().file = line;
        return true;
    }
};

class SokobanFile : public mylb::MyTextFile {
public:
    explicit SokobanFile(SokobanGroup& set)
        : m_set(set) {
        m_commentChars = L";";
        m_trim = m_skipEmpty = false;
    }

private:
    bool onLine(std::wstring& line) override {
        if (line.starts_with(L'@'))
            readKey(line);
        else if (std::ranges::count(line, L'#') >= 2)
            addRow(line.substr(0, line.rfind(L'#') + 1));
        else
            endLevel();
        return true;
    }

    void onClose() override { endLevel(); }

    void readKey(std::wstring_view line) {
        constexpr size_t MAX_VALUE = 1023;
        static constexpr std::pair<wchar_t const*, std::wstring SokobanGroup::*> KEYS[] = {
            {L"name", &SokobanGroup::name},
            {L"author", &SokobanGroup::author},
            {L"website", &SokobanGroup::url},
            {L"comment", &SokobanGroup::comments}};
        size_t const equals = line.find(L'=');
        if (equals == line.npos) return;
        for (auto const& [word, field] : KEYS) {
            if (line.substr(0, equals).find(word) == line.npos) continue;
            m_set.*field = mylb::trim(line.substr(equals + 1)).substr(0, MAX_VALUE);
            return;
        }
    }

    void addRow(std::wstring const& row) {
        ++m_level.rows;
        m_level.cols = std::max(m_level.cols, int(row.size()));
        m_level.board += row + L'\n';
    }

    void endLevel() {
        if (m_level.rows == 0) return;
        m_level.seq = int(m_set.levels.size()) + 1;
        m_set.levels.push_back(std::exchange(m_level, {}));
    }

    SokobanGroup& m_set;
    SokobanItem m_level; // being read
};

// Any sign may stand for floor, but a binary file shall not yield a level by chance.
bool isText(std::wstring_view board) {
    return std::ranges::none_of(board, [](wchar_t sign) { return sign < L' ' && !mylb::isSpace(sign); });
}

} // namespace

void loadFromFile(SokobanGroup& set, std::wstring const& path) {
    SokobanFile(set).readFile(path);
    dropUnplayableLevels(set);
    int seq = 0;
    for (SokobanItem& level : set.levels) level.seq = ++seq;
}

std::vector<SokobanGroup> builtInSets() {
    SokobanGroupFile list;
    list.readFile(FOLDER + L"sokoban.txt");
    for (SokobanGroup& set : list.m_sets) {
        mylb::Logger::me().println(FOLDER, set.file);
        loadFromFile(set, FOLDER + set.file);
    }
    return std::move(list.m_sets);
}

void dropUnplayableLevels(SokobanGroup& set) {
    std::erase_if(set.levels, [&](SokobanItem const& level) {
        if (isText(level.board) && Level::fromText(level.board)) return false;
        mylb::Logger::me().println(L"Sokoban>Level ", level.seq, L" of \"", set.name,
                                   L"\" is skipped: it is too large, or lacks a goal or its one keeper");
        return true;
    });
}

} // namespace sokoban
