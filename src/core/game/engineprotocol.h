// What the core knows of the protocols of outside engines, and what it says to their drivers.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class BaseGameCore;
class ExternalEngine;

namespace nuvik {

// For MyEnv::command.
inline constexpr wchar_t const* ENGINE_STOP = L"STOP"; // its answer is no longer wanted
inline constexpr wchar_t const* ENGINE_QUIT = L"QUIT"; // without an engine: every one
inline constexpr wchar_t const* ENGINE_ESTIMATE = L"ESTIMATE_SCORE";

// An engine's score counts pawns. A mate in n moves is this less n.
inline constexpr double ENGINE_MATE = 100'000;

// Those that can tell the game's positions and moves, its default first.
std::vector<std::wstring> protocolsFor(BaseGameCore const&);
bool isProtocol(std::wstring_view name);
void setProtocol(ExternalEngine&, std::wstring const& name); // with what follows from it

} // namespace nuvik
