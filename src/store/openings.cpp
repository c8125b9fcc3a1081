#include "store/openings.h"

#include "core/game/basegame.h"
#include "store/lifecycle.h"

namespace nuvik {

using mylb::Transaction;

namespace {

enum GoodFor { BOTH_SIDES, ONLY_X, ONLY_O }; // as stored

int findOpening(int variant, Opening const& opening) {
    return g_XDB.getOneIntField("select opening_id from tblOpenings where game_var_id = ? and moves = ?",
                                {variant, opening.moves});
}

int insertOpening(int variant, Opening const& opening) {
    GoodFor const goodFor = opening.goodForX == opening.goodForO ? BOTH_SIDES
                            : opening.goodForX                   ? ONLY_X
                                                                 : ONLY_O;
    return g_XDB.insert(
        "insert into tblOpenings(game_var_id, name, moves, notation, good_for) values (?, ?, ?, ?, ?)",
        {variant, opening.name, opening.moves, opening.notation, goodFor});
}

} // namespace

Variant::Variant(BaseGame const& game)
    : gameCode(game.m_gameCode)
    , dimension(game.m_dimension)
    , rows(game.m_rows)
    , cols(game.m_cols)
    , subCode(game.getSubCode()) {}

int getGameVarID(Variant const& variant) {
    return g_XDB.getOneIntFieldByCode("intGetGameVarID", {{"game_code", variant.gameCode},
                                                          {"dimension", variant.dimension},
                                                          {"rows", variant.rows},
                                                          {"cols", variant.cols},
                                                          {"subcode", variant.subCode}});
}

int needGameVarID(Variant const& variant) {
    int const id = getGameVarID(variant);
    if (id != 0) return id;
    return g_XDB.insert(
        "insert into tblDFGameVar(game_code, dimension, rows, cols, subcode) values (?, ?, ?, ?, ?)",
        {variant.gameCode, variant.dimension, variant.rows, variant.cols, variant.subCode});
}

bool loadOpenings(BaseGame& game) {
    if (!game.hasBook()) return false;
    if (!game.m_vecOpenings.empty()) return true;
    OpenDB const database;
    int const variant = database ? getGameVarID(game) : 0;
    if (variant == 0) return false;

    std::vector<int> foreign; // in a notation the game doesn't read any more
    auto const rows = g_XDB.executeByCode("loadOpening", {{"game_var_id", variant}});
    for (; rows && !rows->eof(); rows->moveNext()) {
        int const id = rows->getIntValue(L"opening_id");
        auto notation = MoveNotation(rows->getIntValue(L"notation"));
        if (!game.isGoodNotation(notation)) {
            foreign.push_back(id);
            notation = notation_DEFAULT;
        }
        Opening& opening = Opening::add(game, rows->getStrWValue(L"name"), rows->getStrWValue(L"moves"), id,
                                        rows->getIntValue(L"nGames"), rows->getIntValue(L"xWin"),
                                        rows->getIntValue(L"oWin"), notation);
        int const goodFor = rows->getIntValue(L"good_for");
        opening.goodForX = goodFor != ONLY_O;
        opening.goodForO = goodFor != ONLY_X;
    }
    for (int const id : foreign)
        g_XDB.action("update tblOpenings set notation = ? where opening_id = ?", {notation_DEFAULT, id});
    return true;
}

int saveOpenings(BaseGame const& game, Opening const& opening) {
    OpenDB const database;
    int const variant = database ? needGameVarID(game) : 0;
    if (variant == 0 || findOpening(variant, opening) != 0) return 0;
    return insertOpening(variant, opening);
}

void saveOpenings(BaseGame const& game, std::vector<Opening*> const& openings) {
    OpenDB const database;
    if (!database) return;
    Transaction transaction(g_XDB);
    int const variant = needGameVarID(game);
    if (variant == 0) return;
    for (Opening* const opening : openings) {
        opening->id = findOpening(variant, *opening);
        if (opening->id == 0) opening->id = insertOpening(variant, *opening);
    }
    if (transaction.commit()) return;
    for (Opening* const opening : openings) opening->id = 0;
}

bool renameOpening(Opening& opening, std::wstring const& name) {
    OpenDB const database;
    if (name.empty() || !database) return false;
    if (!g_XDB.action("update tblOpenings set name = ? where opening_id = ?", {name, opening.id}))
        return false;
    opening.name = name;
    return true;
}

bool deleteOpening(Opening const& opening) {
    OpenDB const database;
    return database && g_XDB.action("delete from tblOpenings where opening_id = ?", {opening.id});
}

bool deleteOpening(BaseGame& game, int index) {
    if (!deleteOpening(*std::next(game.m_vecOpenings.begin(), index))) return false;
    game.delOpening(index);
    return true;
}

bool deleteOpening(BaseGame& game) {
    OpenDB const database;
    if (!database || !g_XDB.action("delete from tblOpenings where game_var_id = ?", {getGameVarID(game)}))
        return false;
    forgetOpenings(game);
    return true;
}

void forgetOpenings(BaseGame& game) {
    game.m_pOpening = nullptr;
    game.m_openingIndex = -1;
    game.m_vecOpenings.clear();
    game.m_openingsLoaded = false;
}

} // namespace nuvik
