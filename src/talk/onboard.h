// What the person sees and speaks of.
#pragma once
#include "core/play/xbase.h"

namespace chat {

inline XBase& base() { return *XBase::me(); }
inline BaseGame& game() { return *base().m_pGame; }
inline BaseBoard& board() { return *base().m_pBoard; }

} // namespace chat
