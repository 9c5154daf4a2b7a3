// What acts wait for, and why.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"

namespace game {

std::string whyBoardIsBusy();                    // empty: the player may move
std::string whyGameIsBusy();                     // empty: a level waits for a move, or the island is there
Ref<Button> findButton(const std::string& name); // one that takes taps
std::string whyNotPressed(const std::string& button); // where there is none of that name

}
