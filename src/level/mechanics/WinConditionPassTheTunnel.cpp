/*
 * Turns the steps left in the tunnel into a goal counter: the total is fixed once the grid is
 * built, and each move of the character sets the done part anew.
 */
#include "level/mechanics/WinConditionPassTheTunnel.h"

#include "level/mechanics/TunnelController.h"

namespace game {

DESCRIBE(WinConditionPassTheTunnel) {
    d.base<WinCondition>().creates<WinCondition>().tag(elementType, "passTheTunnel");
}

Ref<TunnelController> WinConditionPassTheTunnel::tunnel() const {
    return grid_->node()->get<TunnelController>();
}

void WinConditionPassTheTunnel::start() {
    grid_->buildComplete.add(
        {this, [this] {
             int steps = tunnel()->actualStartMark();
             setRequired(steps, 0);
             // With 6 steps at the start and 4 left, 2 are done; a short cut counts for all the
             // steps it saves.
             tunnel()->characterMoved.add(
                 {this, [this, steps] { setRequired(steps, steps - tunnel()->characterDistance()); }});
         }});
}

bool WinConditionPassTheTunnel::isMatchedTarget(const CellPosition& position) const {
    return position.containsBlock("characterBlockView");
}

// The nearest come first, and he can use no others before.
CellPositions WinConditionPassTheTunnel::servingPositions() const {
    constexpr size_t ahead = 4;
    auto next = tunnel()->nextPositions();
    // Empty places are dropped first, so the limit of four counts only those still blocked.
    std::erase_if(next, [](auto& position) { return !position->block(); });
    if (next.size() > ahead) next.resize(ahead);
    return next;
}

}
