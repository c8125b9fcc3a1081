// The games that the program offers.
#pragma once

#include <memory>
#include <vector>

class BaseGame;

// Makes every game; each enters itself in BaseGame::m_pGames.
std::vector<std::unique_ptr<BaseGame>> makeGames();
