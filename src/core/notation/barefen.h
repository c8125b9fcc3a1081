// A position as other programs and people hand it over: in quotes, or behind "fen" or "sfen".
#pragma once

#include <string>

namespace nuvik {
std::wstring bareFen(std::wstring const&);
}
