// How the browsers speak to the person.
#pragma once
#include "app/start/qtappl.h"

namespace nuvik {

inline void warn(std::wstring const& text) { program().warning(text, L"Nuvik"); }
inline bool refuse(std::wstring const& reason) { // for a command that came to nothing
    warn(reason);
    return false;
}

// Two digits that count, and "100".
inline QString percentText(double percent) {
    return QString::number(QString::number(percent, 'g', 2).toDouble());
}

} // namespace nuvik
