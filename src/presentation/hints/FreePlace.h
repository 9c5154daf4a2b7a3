// Finds where a sheet stands best: within the room, beside all that is taken, and close to what it belongs to.
#pragma once

#include "core/game.h"
#include "engine/base/Rect.h"

namespace game {

struct FreePlace {
    Vec2 middle;
    float covered = 0; // of what is taken, in square units
    float way = 0;     // to what it belongs to

    static FreePlace find(const Rect& room, Vec2 size, const std::vector<Rect>& taken, const Rect& home);
};

}
