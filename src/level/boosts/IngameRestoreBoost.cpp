/*
 * Adds to a counter that the level already keeps. The act here is shared by the derived kinds:
 * each picks the counter through inGameResource, mostly by a predicate given to find, and may
 * replace the amount through amountFor.
 */
#include "level/boosts/IngameRestoreBoost.h"

#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(IngameRestoreBoost) {
    d.base<Boost>();
    d.field("addAmount", &IngameRestoreBoost::addAmount);
    d.field("depleteResourceOnUse", &IngameRestoreBoost::depleteResourceOnUse);
}
DESCRIBE(BoostAddStep) {
    d.base<IngameRestoreBoost>();
    d.field("addSeconds", &BoostAddStep::addSeconds);
}
DESCRIBE(BoostAddTntResource) { d.base<IngameRestoreBoost>(); }

void IngameRestoreBoost::act() {
    auto resource = inGameResource();
    auto owned = depleteResourceOnUse && skill() ? skill()->resourceUserData() : nullptr;
    // A missing counter gives 0, and so can an empty balance; both end in breakSelf before
    // onUsing. With depleteResourceOnUse set but no skill present, the amount still comes from
    // amountFor.
    int amount = !resource ? 0 : owned ? owned->balance() : amountFor(*resource);
    if (amount <= 0) return breakSelf();
    onUsing();
    restoring.raise(amount);
    resource->modifyAmount(amount);
    onActionComplete();
}

std::shared_ptr<InGameResource> IngameRestoreBoost::find(bool (*isRight)(const InGameResource&)) {
    auto& resources = session()->currentInGameResources();
    auto found = std::ranges::find_if(resources, [&](auto& resource) { return isRight(*resource); });
    return found == resources.end() ? nullptr : *found;
}

std::shared_ptr<InGameResource> BoostAddStep::inGameResource() const {
    auto moves = addAmount ? find([](auto& one) { return one.isMoves(); }) : nullptr;
    // With addAmount 3 and addSeconds 10, a level that has moves gets 3 of them, and one that has
    // only seconds gets 10.
    return moves || !addSeconds ? moves : find([](auto& one) { return one.isSeconds(); });
}

int BoostAddStep::amountFor(const InGameResource& resource) const {
    return resource.isSeconds() ? addSeconds : addAmount;
}

std::shared_ptr<InGameResource> BoostAddTntResource::inGameResource() const {
    return find([](auto& one) { return !one.isMoves() && !one.isSeconds(); });
}

}
