// The highest rank of a forcing move (GAMEMOVE::active): a capture that the rules demand. Beyond the horizon
// the search follows it even if it is the only move, so that no exchange is valued half-way.
#pragma once

constexpr int COMPULSORY = 1000;
