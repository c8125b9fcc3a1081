// What the person sees and speaks of.
#pragma once
#include "core/play/xbase.h"

namespace chat {

inline BaseGame& game() { return *XBase::me()->m_pGame; }
inline BaseBoard& board() { return *XBase::me()->m_pBoard; }

} // namespace chat
