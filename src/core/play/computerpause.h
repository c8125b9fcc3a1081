// The gate for work that leaves the game as it is: the computer stops, and thinks anew afterwards.
#pragma once

#include "core/play/xbase.h"

class ComputerPause {
public:
    ComputerPause() { m_base.m_engine.interrupt(); }
    ~ComputerPause() { m_base.m_computerFirst = m_wasToMove; }
    ComputerPause(ComputerPause const&) = delete;
    ComputerPause& operator=(ComputerPause const&) = delete;

private:
    XBase& m_base = *XBase::me();
    bool const m_wasToMove = std::exchange(m_base.m_computerFirst, false) || m_base.m_engine.m_busy ||
                             m_base.m_engine.m_computerToMove;
};
