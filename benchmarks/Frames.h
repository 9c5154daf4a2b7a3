// Lets the game run as on a screen of 60 pictures a second.
#pragma once

#include "core/game.h"
#include "engine/Engine.h"

namespace game {

constexpr double frame = 1 / 60.0;

inline void passSeconds(Engine& engine, double seconds) {
    for (int i = 0; i < int(seconds / frame); ++i) engine.step(frame);
}

}
