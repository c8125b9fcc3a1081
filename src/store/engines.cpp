#include "store/engines.h"

#include "core/play/xbase.h"
#include "store/lifecycle.h"

namespace nuvik {

using mylb::textOrNull;

void loadEngines() {
    OpenDB const database;
    if (!database) return;
    std::vector<int> gone;
    auto const rows =
        g_XDB.execute("select id, game_code, protocol, path, name, url, note, sizes, hash from tblEngine");
    for (; rows && !rows->eof(); rows->moveNext()) {
        int const id = rows->getIntValue(0);
        BaseGame* const game = XBase::me()->getGame(GAME_CODE(rows->getIntValue(1)));
        if (!game) continue; // of another version of the program
        ExternalEngine* const engine =
            ExternalEngine::create(*game, rows->getStrWValue(4), rows->getStrWValue(3), rows->getStrWValue(5),
                                   rows->getStrWValue(2));
        if (!engine) {
            gone.push_back(id);
            continue;
        }
        engine->m_id = id;
        engine->m_isUserEngine = true;
        engine->m_note = rows->getStrWValue(6);
        engine->m_hashSize = rows->getIntValue(8);
        if (std::wstring const sizes = rows->getStrWValue(7); !sizes.empty())
            engine->setSupportedSizes(sizes);
    }
    for (int const id : gone) g_XDB.action("delete from tblEngine where id = ?", {id});
}

bool insertEngine(ExternalEngine& engine) {
    OpenDB const database;
    if (!database) return false;
    int const id =
        g_XDB.insert(R"(insert into tblEngine(game_code, protocol, path, name, url, note, sizes)
        values (?, ?, ?, ?, ?, ?, ?))",
                     {engine.m_pGame->m_gameCode, engine.m_protocol, engine.m_path, engine.m_name,
                      engine.m_url, textOrNull(engine.m_note), textOrNull(engine.getSupportedSizes())});
    if (id == 0) return false;
    engine.m_id = id;
    engine.m_isUserEngine = true;
    return true;
}

bool updateEngine(ExternalEngine const& engine) {
    OpenDB const database;
    char const* const update = R"(update tblEngine
        set name = ?, protocol = ?, path = ?, url = ?, note = ?, sizes = ? where id = ?)";
    return database && g_XDB.action(update, {engine.m_name, engine.m_protocol, engine.m_path, engine.m_url,
                                             textOrNull(engine.m_note),
                                             textOrNull(engine.getSupportedSizes()), engine.m_id});
}

bool removeEngine(ExternalEngine const& engine) {
    OpenDB const database;
    return database && g_XDB.action("delete from tblEngine where id = ?", {engine.m_id});
}

} // namespace nuvik
