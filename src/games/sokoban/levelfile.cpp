#include "games/sokoban/levelfile.h"

#include "base/logger.h"
#include "base/messages.h"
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

    std::vector<std::wstring> m_leftOut;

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
        SokobanItem level = std::exchange(m_level, {});
        if (level.rows == 0) return;
        ++m_found;
        if (wchar_t const* const fault = faultOf(level.board)) {
            m_leftOut.push_back(L"Level " + std::to_wstring(m_found) + L": " + mylb::getText(fault));
            mylb::Logger::me().println(L"Sokoban>Left out: ", m_leftOut.back());
            return;
        }
        level.seq = int(m_set.levels.size()) + 1;
        m_set.levels.push_back(std::move(level));
    }

    // Other signs are no floor here: the file would be in another form, and its levels would become others.
    static wchar_t const* faultOf(std::wstring_view board) {
        return board.find_first_not_of(L"#@+$*. -_\n") != board.npos ? L"sokoban_odd_sign"
                                                                     : Level::faultOf(board);
    }

    SokobanGroup& m_set;
    SokobanItem m_level; // being read
    int m_found = 0;
};

} // namespace

std::vector<std::wstring> loadFromFile(SokobanGroup& set, std::wstring const& path) {
    SokobanFile file(set);
    file.readFile(path);
    return std::move(file.m_leftOut);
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
        wchar_t const* const fault = Level::faultOf(level.board);
        if (fault)
            mylb::Logger::me().println(L"Sokoban>Level ", level.seq, L" of \"", set.name, L"\" is skipped: ",
                                       mylb::getText(fault));
        return fault;
    });
}

} // namespace sokoban
