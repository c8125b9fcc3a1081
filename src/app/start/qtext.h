// The program's wide texts, as Qt's classes take them.
#pragma once
#include <QString>
#include <string>

inline QString text(std::wstring const& wide) { return QString::fromStdWString(wide); }
