// The files, in the player's folder, in which bots tell how their games went.
#pragma once

#include "level/bots/LevelPassInfo.h"

namespace game {

class BotStatistics {
public:
    static constexpr const char *statisticsName = "bot_stat.csv", *logsName = "bot_logs.txt";

    static void add(const std::vector<LevelPassInfo>& passes); // a line for each; older ones stay
    // Writes anew, by the titles of the levels, all about these games, and which levels broke.
    static void draw(const std::vector<LevelPassInfo>& passes);
};

}
