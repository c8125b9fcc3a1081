#include "store/puzzles.h"

#include "base/random.h"
#include "store/lifecycle.h"

namespace nuvik {

using mylb::textOrNull;
using mylb::Transaction;

std::vector<SokobanGroup> loadSokobanGroup() {
    std::vector<SokobanGroup> sets;
    OpenDB const database;
    if (!database) return sets;
    auto rows =
        g_XDB.execute("select set_id, name, file, author, url, comments, createdByUser from tblSokobanSet");
    for (; rows && !rows->eof(); rows->moveNext()) {
        SokobanGroup& set = sets.emplace_back();
        set.id = rows->getIntValue(0);
        set.name = rows->getStrWValue(1);
        set.file = rows->getStrWValue(2);
        set.author = rows->getStrWValue(3);
        set.url = rows->getStrWValue(4);
        set.comments = rows->getStrWValue(5);
        set.createdByUser = rows->getIntValue(6) != 0;
    }
    for (SokobanGroup& set : sets) {
        rows = g_XDB.execute(
            "select seq, rows, cols, value, solution from tblSokobanItems where set_id = ? order by seq",
            {set.id});
        for (; rows && !rows->eof(); rows->moveNext())
            set.levels.push_back({rows->getIntValue(0), rows->getIntValue(1), rows->getIntValue(2),
                                  rows->getStrWValue(3), rows->getStrWValue(4)});
    }
    return sets;
}

bool saveSokobanLevel(SokobanGroup& set) {
    OpenDB const database;
    if (!database) return false;
    if (set.id != 0)
        return g_XDB.action(
            "update tblSokobanSet set name = ?, author = ?, url = ?, comments = ? where set_id = ?",
            {set.name, textOrNull(set.author), textOrNull(set.url), textOrNull(set.comments), set.id});
    Transaction transaction(g_XDB);
    int const id = g_XDB.insert(
        R"(insert into tblSokobanSet(name, file, author, url, comments, createdByUser)
            values (?, ?, ?, ?, ?, ?))",
        {set.name, textOrNull(set.file), textOrNull(set.author), textOrNull(set.url),
         textOrNull(set.comments), set.createdByUser});
    if (id == 0) return false;
    int seq = 0;
    for (SokobanItem const& level : set.levels) {
        seq++;
        if (level.rows == 0 || level.cols == 0) continue;
        if (!g_XDB.action(
                "insert into tblSokobanItems(set_id, seq, rows, cols, value) values (?, ?, ?, ?, ?)",
                {id, seq, level.rows, level.cols, level.board}))
            return false;
    }
    if (!transaction.commit()) return false;
    set.id = id;
    return true;
}

void setSokobanSolution(int set, int seq, std::wstring const& solution) {
    OpenDB const database;
    if (database)
        g_XDB.action("update tblSokobanItems set solution = ? where set_id = ? and seq = ?",
                     {textOrNull(solution), set, seq});
}

bool deleteSokobanSet(int set) {
    OpenDB const database;
    if (!database) return false;
    Transaction transaction(g_XDB);
    return g_XDB.action("delete from tblSokobanItems where set_id = ?", {set}) &&
           g_XDB.action("delete from tblSokobanSet where set_id = ?", {set}) && transaction.commit();
}

void saveSudoku(std::wstring const& puzzle, std::wstring const& solution, int freeCells) {
    OpenDB const database;
    if (database)
        g_XDB.action("insert or ignore into tblSudoku(puzzle, solution, free_cells) values (?, ?, ?)",
                     {puzzle, solution, freeCells});
}

std::vector<std::pair<int, int>> loadSudokuLevel() {
    std::vector<std::pair<int, int>> levels;
    OpenDB const database;
    if (!database) return levels;
    auto const rows =
        g_XDB.execute("select free_cells, count(*) from tblSudoku group by free_cells order by free_cells");
    for (; rows && !rows->eof(); rows->moveNext())
        levels.emplace_back(rows->getIntValue(0), rows->getIntValue(1));
    return levels;
}

std::pair<std::wstring, std::wstring> sudokuForLevel(int freeCells) {
    OpenDB const database;
    if (!database) return {};
    int const count =
        g_XDB.getOneIntField("select count(*) from tblSudoku where free_cells = ?", {freeCells});
    if (count == 0) return {};
    auto const row =
        g_XDB.execute("select puzzle, solution from tblSudoku where free_cells = ? limit 1 offset ?",
                      {freeCells, mylb::getMyRandValue(count)});
    if (!row || row->eof()) return {};
    return {row->getStrWValue(0), row->getStrWValue(1)};
}

} // namespace nuvik
