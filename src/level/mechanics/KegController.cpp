/*
 * Explodes the kegs whose step() is no longer above 0, from a list complete before the first goes
 * off.
 */
#include "level/mechanics/KegController.h"

namespace game {

DESCRIBE(KegController) { d.base<GridBuilderExtension>().tag("place", "0"); }

void KegController::build(const InGameModel& level) {
    RestRule::build(level);
    kegs_.follow(this);
}

std::vector<LifeRef<TNTBlock>> KegController::burntDown() const {
    // A copy, so kegs_ keeps the others.
    auto kegs = kegs_.here();
    std::erase_if(kegs, [](auto& keg) { return keg->step() > 0; });
    return kegs;
}

double KegController::act() {
    for (auto& keg : burntDown()) keg->explode();
    return 0; // whoever shows it says for how long
}

}
