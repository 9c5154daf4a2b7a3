/*
 * Hands the two points named in a teleport's picture to the teleport parts of the cell it hangs
 * below.
 */
#include "level/spare/TeleportExtraParams.h"

namespace game {

DESCRIBE(TeleportExtraParams) {
    d.base<Scriptlet>();
    d.field("hideTransform", &TeleportExtraParams::hideTransform);
    d.field("appearTransform", &TeleportExtraParams::appearTransform);
}

// Runs at each enabling, so a picture reused from the pool tells its new cell as well.
void TeleportExtraParams::onEnable() { startSteplet(tellCell()); }

// A picture comes from its pool first and hangs below its cell afterwards.
Steplet TeleportExtraParams::tellCell() {
    co_yield nullptr;
    auto cell = node()->parent();
    // A cell may have an entry, an exit or both; where the part or the point is missing, the
    // cell's setting stays as it is.
    if (auto entry = cell->get<TeleportInCell>(); entry && hideTransform)
        entry->transformToHide = hideTransform;
    if (auto exit = cell->get<TeleportOutCell>(); exit && appearTransform)
        exit->transformToAppear = appearTransform;
}

}
