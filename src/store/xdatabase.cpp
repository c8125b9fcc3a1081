#include "store/xdatabase.h"

#include <sqlite3.h>

XDatabase g_XDB;

XDatabase* XDatabase::me() { return &g_XDB; }

void XDatabase::createAllTables() {
    for (char const* code :
         {"create_table_app", "create_table_df_game", "create_appl_attr", "create_game_attr",
          "create_df_game_var", "create_game_archive", "create_game_ea", "create_table_opening",
          "create_game_puzzle", "create_gameweblinks", "create_quotes", "create_sudoku", "create_sokoban_set",
          "create_sokoban_items", "create_positions", "create_engine", "create_table_move_app",
          "create_view"})
        actionByCode(code);
}

bool XDatabase::isCriticalError() const { return m_errorCode == SQLITE_NOTADB; }
