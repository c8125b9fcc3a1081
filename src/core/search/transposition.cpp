#include "core/search/transposition.h"

#include <algorithm>

MyTranspositionTable g_myTranspositionTable;

void MyTranspositionTable::init(int bits) {
    clear();
    if (m_ready) return;
    m_capacity = uint64_t(1) << std::clamp(bits, MIN_BITS, MAX_BITS);
    // Zeroed pages come from the system when they are first used.
    while (!m_entries) {
        m_entries.reset(static_cast<Entry*>(std::calloc(m_capacity, sizeof(Entry))));
        if (!m_entries) m_capacity /= 2;
    }
    m_mask = m_capacity - 1;
    m_ready = true;
}
