#include "core/play/store.h"

static GameStore silentStore;
static GameStore* store = &silentStore;

GameStore& GameStore::me() { return *store; }
void GameStore::use(GameStore* other) { store = other ? other : &silentStore; }
