/*
 * Picks flowers for the frame of a board, slot by slot, and remembers which sides of which slots
 * are taken, so that later picks keep clear of them.
 */
#include "presentation/board/BorderFlowers.h"

namespace game {

namespace {

constexpr IntVector2 up{0, 1}, down{0, -1}, left{-1, 0}, right{1, 0};

// The first that fits, and has luck, is taken.
constexpr BorderFlowers::Kind kinds[] = {
    {"flowers_bottom_1", right, 2, down},  {"flowers_bottom_2", right, 2, down},
    {"flowers_top", right, 2, up},         {"flowers_side_long", down, 3, left},
    {"flowers_side_1", down, 2, left},     {"flowers_side_2", down, 2, left},
    {"flowers_side_long", down, 3, right}, {"flowers_side_2", down, 2, right},
    {"flowers_side_1", down, 2, right},
};

}

bool BorderFlowers::fits(const Kind& kind, IntVector2 place) const {
    // Every slot of the run must be ground with none beside it on that side; a corner or a gap in
    // the frame ends the run.
    for (int i = 0; i < kind.length; ++i, place = place + kind.along)
        if (!isGround_(place) || isGround_(place + kind.side) || used_.contains({place, kind.side}))
            return false;
    return true;
}

const BorderFlowers::Kind* BorderFlowers::tryDrawFlower(IntVector2 place) {
    for (auto& kind : kinds) {
        // Chance is asked for kinds that fit and for no others. One that is turned down marks
        // nothing, so the next kind may take the same slots.
        if (!fits(kind, place) || chance_.range(0, 2) == 0) continue;
        for (int i = 0; i < kind.length; ++i, place = place + kind.along) used_.insert({place, kind.side});
        return &kind;
    }
    return nullptr;
}

}
