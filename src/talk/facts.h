// What the bot knows of the games. Each fact is made when it is asked for.
#pragma once
#include <string>

class BaseGame;

namespace chat {

// For <bot name="..."/>; "passage" and "piece" are followed by the words to look for in the rules.
// named: the game that the question speaks of, null: the one on the board. Empty: no such fact.
std::wstring fact(std::wstring const& name, BaseGame const* named = nullptr,
                  std::wstring const& question = {});

} // namespace chat
