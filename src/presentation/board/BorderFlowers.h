// Flowers and vines on the straight runs of a board's frame. None overlaps another one.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "models/ingame/IntVector2.h"

namespace game {

class BorderFlowers {
public:
    struct Kind {
        std::string_view sprite;
        IntVector2 along;
        int length;      // it lies over so many slots that way
        IntVector2 side; // of the frame, seen from a slot
    };
    using IsGround = std::function<bool(IntVector2)>;

    BorderFlowers(IsGround isGround, Random& chance) : isGround_(std::move(isGround)), chance_(chance) {}

    const Kind* tryDrawFlower(IntVector2 place); // from there on; null: none

private:
    bool fits(const Kind& kind, IntVector2 place) const;

    IsGround isGround_;
    Random& chance_;
    std::set<std::pair<IntVector2, IntVector2>> used_; // slots and their sides
};

}
