// A season of 30 chest levels beside the main one, for a player whose game is closed.
#pragma once

#include "engine/libs/Database.h"

namespace game {

inline void addChestSeason(const std::string& playerFolder) {
    Database db = Database::open(playerFolder + "/gems.sqlite");
    for (int episode : {0, 1})
        db.run("insert into episodes values (?, ?, 35, ?, -1, 0)", 900 + episode,
               "Chests " + std::to_string(episode), episode ? 900 : -1);
    for (int i = 1; i <= 30; ++i)
        db.run("insert into levels values (?, ?, ?, 0, 0, ?, ?)", 9000 + i, "0" + std::to_string(i),
               std::to_string(i), i > 15 ? 901 : 900, i == 1 ? -1 : 8999 + i);
    db.run("update resources set increment_seconds = 3600, increment = 1, incremental_max = 1 where "
           "name = 'wheelSpin'");
}

}
