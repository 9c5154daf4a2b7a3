/*
 * Waits, once the grid has announced a change of sector, until the current sector's number really
 * differs, and then sends the bonuses of the sector before to random plain blocks of the new one.
 * Each flight is a BonusEffects::carry, and the bonus left behind is destroyed.
 */
#include "level/blocks/bonus/BonusLuggage.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/bonus/BonusPlacer.h"

namespace game {

DESCRIBE(BonusLuggage) { d.base<GridBuilderExtension>().tag("place", "14"); }

void BonusLuggage::build(const InGameModel&) {
    grid()->gridSectorIsGoingToChange.add({this, [this] { startSteplet(follow()); }});
}

// They set off with the camera, and are seen all the way.
Steplet BonusLuggage::follow() {
    int before = grid()->currentSector().sectorID();
    while (grid()->currentSector().sectorID() == before) co_yield nullptr;
    bring();
}

void BonusLuggage::bring() {
    auto places = BonusPlacer::places(*grid());
    auto& left = grid()->sectors().at(size_t(grid()->currentSector().sectorID() - 1));
    for (auto& position : left.allCellPositionList()) {
        if (places.empty()) return;
        auto bonus = position->block().as<MagicCandyBlock>();
        if (!bonus || position->isInActiveSector()) continue;
        // The flight needs the old bonus's position and model, so it starts before that one is
        // destroyed.
        S::di<BonusEffects>()->carry(position->node()->position(), places.back(), bonus->blockModel);
        places.pop_back();
        bonus->destroySelf(true);
    }
}

}
