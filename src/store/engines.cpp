#include "store/engines.h"

#include "base/files.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"

namespace nuvik {

using mylb::textOrNull;

namespace {

// tblEngine has no column for an engine's arguments: they are an attribute of its game.
std::wstring argumentsName(int id) { return L"engine_arguments_" + std::to_wstring(id); }

bool deleteArguments(int id) {
    return g_XDB.action("delete from tblGameAttr where attr_name = ?", {argumentsName(id)});
}

bool writeArguments(ExternalEngine const& engine, int id) {
    char const* const insert = "insert into tblGameAttr(game_code, attr_name, attr_value) values (?, ?, ?)";
    return deleteArguments(id) &&
           (engine.m_arguments.empty() ||
            g_XDB.action(insert, {engine.m_pGame->m_gameCode, argumentsName(id), engine.m_arguments}));
}

bool deleteEngine(int id) {
    mylb::Transaction whole(g_XDB);
    return g_XDB.action("delete from tblEngine where id = ?", {id}) && deleteArguments(id) && whole.commit();
}

} // namespace

std::wstring loadEngines() {
    OpenDB const database;
    if (!database) return {};
    std::vector<int> gone;
    std::wstring names;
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
            if (mylb::isFileExist(rows->getStrWValue(3))) continue;
            gone.push_back(id);
            names += (names.empty() ? L"" : L", ") + rows->getStrWValue(4);
            continue;
        }
        // The person's own goes before one of the catalogue that was installed later under its name.
        std::erase_if(ExternalEngine::all, [&](auto const& other) {
            return other.get() != engine && other->m_pGame == game && other->m_name == engine->m_name;
        });
        engine->m_arguments =
            g_XDB
                .getOneStrField("select attr_value from tblGameAttr where attr_name = ?", {argumentsName(id)})
                .value_or(L"");
        engine->m_id = id;
        engine->m_isUserEngine = true;
        engine->m_note = rows->getStrWValue(6);
        engine->m_hashSize = rows->getIntValue(8);
        if (std::wstring const sizes = rows->getStrWValue(7); !sizes.empty())
            engine->setSupportedSizes(sizes);
    }
    for (int const id : gone) deleteEngine(id);
    return names.empty() ? L"" : L"No longer among the engines, as the program is gone: " + names;
}

bool insertEngine(ExternalEngine& engine) {
    OpenDB const database;
    if (!database) return false;
    mylb::Transaction whole(g_XDB);
    int const id =
        g_XDB.insert(R"(insert into tblEngine(game_code, protocol, path, name, url, note, sizes)
        values (?, ?, ?, ?, ?, ?, ?))",
                     {engine.m_pGame->m_gameCode, engine.m_protocol, engine.m_path, engine.m_name,
                      engine.m_url, textOrNull(engine.m_note), textOrNull(engine.getSupportedSizes())});
    if (id == 0 || !writeArguments(engine, id) || !whole.commit()) return false;
    engine.m_id = id;
    engine.m_isUserEngine = true;
    return true;
}

bool updateEngine(ExternalEngine const& engine) {
    OpenDB const database;
    if (!database) return false;
    mylb::Transaction whole(g_XDB);
    char const* const update = R"(update tblEngine
        set name = ?, protocol = ?, path = ?, url = ?, note = ?, sizes = ? where id = ?)";
    return g_XDB.action(update,
                        {engine.m_name, engine.m_protocol, engine.m_path, engine.m_url,
                         textOrNull(engine.m_note), textOrNull(engine.getSupportedSizes()), engine.m_id}) &&
           writeArguments(engine, engine.m_id) && whole.commit();
}

bool removeEngine(ExternalEngine const& engine) {
    OpenDB const database;
    return database && deleteEngine(engine.m_id);
}

} // namespace nuvik
