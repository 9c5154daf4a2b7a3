/*
 * Keeps a list of destinations for each name, in the order they were added, so the latest answers
 * and an older one takes over again when it is removed.
 */
#include "goods/views/FlyingRewardDestinationsContainer.h"

namespace game {

DESCRIBE(FlyingRewardDestinationsContainer) { d.base<Scriptlet>(); }

Ref<FlyingRewardDestination> FlyingRewardDestinationsContainer::getDestination(
    const std::string& name) const {
    auto found = destinations_.find(name);
    return found == destinations_.end() || found->second.empty() ? nullptr : found->second.back();
}

void FlyingRewardDestinationsContainer::addDestination(const Ref<FlyingRewardDestination>& destination) {
    for (auto& name : destination->destinationNames) {
        auto& all = destinations_[name];
        // Adding a destination again neither doubles it nor moves it to the end.
        if (!std::ranges::count(all, destination)) all.push_back(destination);
    }
}

void FlyingRewardDestinationsContainer::removeDestination(const Ref<FlyingRewardDestination>& destination) {
    // Goes through all names, so it doesn't depend on what destinationNames holds by now.
    for (auto& [name, all] : destinations_) std::erase(all, destination);
}

Lock FlyingRewardDestinationsContainer::freeze(const UDModifications& goods) const {
    auto tokens = std::make_shared<std::vector<Lock>>();
    for (auto& part : goods)
        if (auto destination = getDestination(part->model_name_id)) tokens->push_back(destination->freeze());
    // Releasing the lock clears the shared list, which drops every destination's token together.
    return Lock([tokens] { tokens->clear(); });
}

}
