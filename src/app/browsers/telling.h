// How the browsers speak to the person.
#pragma once
#include "app/start/qtappl.h"

namespace nuvik {

inline void warn(std::wstring const& text) { mylb::MyQTAppl::m_pMyQtAppl->warning(text, L"Nuvik"); }
inline bool askToDelete() { return mylb::MyQTAppl::m_pMyQtAppl->ask(L"Delete ?", L"Nuvik"); }

inline void tell(std::wstring const& text) {
    constexpr int SECONDS = 5;
    mylb::MyQTAppl::m_pMyQtAppl->note(text, SECONDS);
}

// Two digits that count, and "100".
inline QString percentText(double percent) {
    return QString::number(QString::number(percent, 'g', 2).toDouble());
}

} // namespace nuvik
