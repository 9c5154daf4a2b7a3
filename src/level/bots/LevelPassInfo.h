// How a bot fared in one game of a level.
#pragma once

#include "core/json/JSONNode.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class AbstractGEModelManager;

struct LevelPassInfo {
    std::shared_ptr<LvlModel> level;
    bool isWin = false;
    float scores = 0;
    std::string errorMsg = {};
    float progress = 0;      // of the goals
    float resourceSpent = 0; // the share of the moves
    int resourceTotal = 0;   // with which the level began
    float randomChance = 0;  // of the player
    int playerID = 0;

    static LevelPassInfo fromJson(const JSONNode& json, const AbstractGEModelManager& levels);
    JSONClass toJson() const;
    std::string toCsv() const; // the line of "bot_stat.csv", without its end
};

}
