#include "app/reading/gamefacts.h"

#include "app/start/qtext.h"
#include "base/messages.h"
#include "core/diagram/diagram.h"
#include "core/play/xbase.h"

namespace nuvik {

namespace {

constexpr int MOST_CHOICES = 20; // of a longer list only the ends are named

QStringList boardsOf(BaseGame const& game) {
    if (game.m_dimension == 6) return {QString("%1 hexagons").arg(game.m_iTotalCells)};
    auto const name = [](int rows, int cols) { return QString("%1\u00A0×\u00A0%2").arg(rows).arg(cols); };
    if (game.m_lastRow >= 0) return {name(game.m_lastRow - game.m_firstRow + 1, game.m_cols)};
    bool const isFixed = game.sizes().empty() && !game.m_isPuzzle; // a puzzle's board may be its level's
    if (isFixed && game.m_boardKind == field_CELLS) return {name(game.m_rows, game.m_cols)};
    QStringList boards;
    for (auto const [rows, cols] : game.sizes()) boards << name(rows, cols);
    return boards;
}

QStringList levelsOf(BaseGame const& game) {
    if (!game.m_computerMayMove || game.m_isPuzzle) return {};
    if (!useLevelName(game.levelCount())) return {QString("1 to %1").arg(game.levelCount())};
    QStringList levels;
    for (int i = 0; i < game.levelCount(); ++i) levels << text(getLevelName(game, i));
    return levels;
}

// A row for the menu's own items, and one for each menu below it.
void addOptions(std::vector<GameFact>& facts, QString const& title, MyMenuP const& menu) {
    size_t const own = facts.size();
    facts.push_back({title, {}});
    for (auto const& item : menu.m_items) {
        bool const isWayOut = item->m_code == msg_BACK || item->m_code == msg_CANCEL;
        bool const opensPage = !item->m_text.empty();
        if (isWayOut || opensPage || item->m_code == item_SIZE || !item->m_visible) continue;
        if (item->m_code == item_MAX_MOVES) facts[own].subject = "Limit of moves";
        QString const label = text(item->m_label).replace(';', ' ').simplified(); // ";" breaks its line
        if (item->m_pSubmenu)
            addOptions(facts, label, *item->m_pSubmenu);
        else
            facts[own].choices << label;
    }
    if (QStringList& choices = facts[own].choices; choices.size() > MOST_CHOICES)
        choices = QStringList{choices.first() + " … " + choices.last()};
}

} // namespace

std::vector<GameFact> factsOf(BaseGame const& model) {
    Diagram const start(mylb::MyTextCommand(L"(board)"), &model);
    if (!start.m_fault.empty()) return {};
    BaseGame& game = *XBase::me()->m_pGame;

    std::vector<GameFact> facts{{"Board", boardsOf(game)}};
    if (MyMenuP const* const menu = game.m_hasGameMenu ? game.getGameMenu() : nullptr)
        addOptions(facts, "Properties", *menu);
    facts.push_back({"Levels", levelsOf(game)});
    std::erase_if(facts, [](GameFact const& fact) { return fact.choices.isEmpty(); });
    return facts;
}

} // namespace nuvik
