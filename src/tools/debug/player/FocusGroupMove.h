// Moves the player to another focus group, as the game server would. The screen is locked meanwhile, for `patience` at most.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

struct FocusGroupMove {
    static constexpr double patience = 20; // seconds

    static Steplet move(std::string group);
    // Whether the text is a group and the player's profile is there; else a notice says why not.
    static bool isPossible(const std::string& group);
};

}
