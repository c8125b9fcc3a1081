#include "paint/board/dropstonepanel.h"

#include "base/color.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"

#include <algorithm>

namespace {

constexpr int MARGIN = 8, LARGEST = 50;

void drawFrame(mylb::MyGraphics& g, int x, int y, int size) {
    constexpr int WIDTH = 2;
    mylb::BaseRGB const color = mylb::toRGB(g_curStyle->evenSelectedCell.edge); // as round a picked piece
    g.drawRectangle(x + 1, y + 1, size - 2, size - 2, mylb::filled(color, 0.3));
    g.drawRectangle(x + 1, y + 1, size - 2, size - 2, mylb::outlined(color, WIDTH));
}

} // namespace

void DropStonePanel::draw(mylb::MyGraphics* g, int width, int height) {
    GBoard::me->drawGround(g, width, height);
    m_entries.clear();
    BaseGame const* const game = XEngine::pMe->m_pGame;
    if (!game) return;
    while (game->getParatroup(m_side, int(m_entries.size())) != type_SHOGI_KING)
        m_entries.push_back({0, 0, game->getParatroup(m_side, int(m_entries.size()))});
    int const count = int(m_entries.size());
    if (!count) return;

    // As large as they fit, in one column or in two.
    auto const sizeIn = [&](int columns) {
        return std::min(
            {width / columns, (height - 2 * MARGIN) / ((count + columns - 1) / columns), LARGEST});
    };
    int const columns = sizeIn(2) > sizeIn(1) ? 2 : 1;
    int const size = m_cellSize = sizeIn(columns);
    for (int i = 0; i < count; ++i) {
        Entry& entry = m_entries[i];
        int const x = entry.x = (width - columns * size) / 2 + i % columns * size;
        int const y = entry.y = MARGIN + i / columns * size;
        if (i == m_selected && XEngine::pMe->m_sideToMove == m_side) drawFrame(*g, x, y, size);
        GBoard::me->drawStone(g, nullptr, entry.type, m_side, x + size / 2, y + size / 2, size, size);
    }
}

int DropStonePanel::findDrop(int x, int y) const {
    auto const found = std::ranges::find_if(m_entries, [&](Entry const& entry) {
        return entry.x < x && x < entry.x + m_cellSize && entry.y < y && y < entry.y + m_cellSize;
    });
    return found == m_entries.end() ? -1 : int(found - m_entries.begin());
}

void DropStonePanel::select(int index) {
    if (index < 0 || index >= int(m_entries.size()) || index == m_selected) return reset();
    m_selected = index;
    Entry const& entry = m_entries[index];
    XEngine::pMe->m_pGame->selectDrops(entry.type);
    XEngine::pMe->m_dropX = m_originX + entry.x;
    XEngine::pMe->m_dropY = m_originY + entry.y;
}

void DropStonePanel::selectByType(STONE_TYPE type) {
    auto const found = std::ranges::find(m_entries, type, &Entry::type);
    if (found != m_entries.end()) select(int(found - m_entries.begin()));
}

void DropStonePanel::reset() {
    m_selected = -1;
    if (BaseGame* game = XEngine::pMe->m_pGame) game->selectDrops(type_SHOGI_KING);
}
