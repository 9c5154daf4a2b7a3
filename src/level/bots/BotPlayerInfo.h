// One simulated player of a run of bots.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct BotPlayerInfo {
    float randomChance = 0;   // of a swap by chance
    float addMovesChance = 0; // of going on when the moves have run out
    int id = 0;

    BotPlayerInfo() = default;
    explicit BotPlayerInfo(int id); // somebody: the chances are drawn by lot
    explicit BotPlayerInfo(const JSONNode& json);
    JSONClass toJson() const;
};

}
