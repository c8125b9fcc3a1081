// The games that the program offers.
#pragma once

#include <memory>
#include <vector>

class BaseGame;

// Makes the games of the menus, in their order; each enters itself in BaseGame::m_pGames.
std::vector<std::unique_ptr<BaseGame>> makeGames();
// The games that are in no menu. Only tests make them.
std::vector<std::unique_ptr<BaseGame>> makeUnlistedGames();
