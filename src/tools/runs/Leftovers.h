// What keeps a player from going on, in words.
#pragma once

#include "core/game.h"

namespace game {

// What a conversation or a cut-scene has left behind on the island, so that the player can't go on; empty when all is well.
// With life, people there do and say things by themselves.
std::string whatIsLeftOver(bool hasLife = false);

// What a player has in front of him, for who wonders why he doesn't get on.
std::string whatIsSeen();

}
