// An empty database as the program's store.
#pragma once
#include "../store/testdatabase.h"

#include "store/databasestore.h"

struct WithDatabase : TestFolder {
    WithDatabase() {
        GameStore::use(&store);
        nuvik::startDatabase(path("x.db"), 6);
        g_XDB.waitAgain();
    }
    ~WithDatabase() { GameStore::use(nullptr); }

    DatabaseStore store;
};
