#include "paint/dropstonepanel.h"

#include "base/graphics.h"
#include "core/play/xbase.h"
#include "paint/gboard.h"

#include <algorithm>

void DropStonePanel::draw(mylb::MyGraphics* g, int width, int height) {
    m_entries.clear();
    BaseGame const* const game = XEngine::pMe->m_pGame;
    if (!game) return;
    while (game->getParatroup(m_side, int(m_entries.size())) != type_SHOGI_KING)
        m_entries.push_back({0, 0, game->getParatroup(m_side, int(m_entries.size()))});
    int const count = int(m_entries.size());
    if (!count) return;

    int const size = m_cellSize = std::min(height / (count + 8), 30);
    int const columns = size + count * (size + 8) > height ? 2 : 1;
    int const rows = (count + columns - 1) / columns;
    int const rowHeight = std::min(size + 8, (height - size) / rows);
    int const left = (width - size) / columns - 8;
    for (int i = 0; i < count; ++i) {
        Entry& entry = m_entries[i];
        int const x = entry.x = left + i % columns * (size + 8);
        int const y = entry.y = size + i / columns * rowHeight;
        if (i == m_selected && XEngine::pMe->m_sideToMove == m_side) {
            int const near = -4, far = size + 4;
            mylb::MyPoint<int> const frame[] = {{x + near, y + near},
                                                {x + far, y + near},
                                                {x + far, y + far},
                                                {x + near, y + far},
                                                {x + near, y + near}};
            g->drawLines(frame, 5);
        }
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
