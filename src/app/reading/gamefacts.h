// What a game offers to choose, as its help page lists it: sizes, options and levels.
#pragma once

#include <QStringList>

#include <vector>

class BaseGame;

namespace nuvik {

struct GameFact {
    QString subject;
    QStringList choices;
};

// Asks another instance of the game, so the computer may be thinking.
std::vector<GameFact> factsOf(BaseGame const&);

} // namespace nuvik
