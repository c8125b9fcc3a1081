// The typed commands that need no window.
#pragma once
#include <functional>
#include <string>

namespace chat {

void addGameCommands();

void addCommand(
    std::wstring name, std::wstring description, std::function<std::wstring()> answer,
    std::function<bool()> isOffered = [] { return true; }); // by "help"
// The answer; empty: the line is no command, or only begins like one.
std::wstring runCommand(std::wstring const& line);

// Why the game is not the person's to change: the chess server, the search, a match, a set-up. Empty: it is.
std::wstring whyNotNow();

} // namespace chat
