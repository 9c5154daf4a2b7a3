// What the player has done on the island so far. All of it comes from the progress that the player's devices share, so it is the
// same on each.
#pragma once

#include "core/util/DateTime.h"

namespace game {

struct PlayerFigures {
    static constexpr const char* friendsHelpedSum = "friendsHelped"; // persistent prefs
    static constexpr const char* firstDayPref = "onIslandSince";

    int levelsWon = 0, levels = 0;
    int wonAtFirstTry = 0;
    int longestRow = 0; // of wins without a loss between
    int thingsRestored = 0, things = 0;
    int friendsHelped = 0;
    DateTime firstDay;

    static PlayerFigures count(); // once the player's data is there
    static void addHelpedFriends(int count);
};

}
