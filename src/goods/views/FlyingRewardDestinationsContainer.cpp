#include "goods/views/FlyingRewardDestinationsContainer.h"

namespace game {

DESCRIBE(FlyingRewardDestinationsContainer) { d.base<Scriptlet>(); }

Ref<FlyingRewardDestination>
FlyingRewardDestinationsContainer::getDestination(const std::string& name) const {
    auto found = destinations_.find(name);
    return found == destinations_.end() || found->second.empty() ? nullptr : found->second.back();
}

void FlyingRewardDestinationsContainer::addDestination(const Ref<FlyingRewardDestination>& destination) {
    for (auto& name : destination->destinationNames) {
        auto& all = destinations_[name];
        if (!std::ranges::count(all, destination)) all.push_back(destination);
    }
}

void FlyingRewardDestinationsContainer::removeDestination(const Ref<FlyingRewardDestination>& destination) {
    for (auto& [name, all] : destinations_) std::erase(all, destination);
}

Lock FlyingRewardDestinationsContainer::freeze(const UDModifications& goods) const {
    std::set<std::string> names;
    for (auto& part : goods) names.insert(part->model_name_id);
    return freeze(names);
}

Lock FlyingRewardDestinationsContainer::freeze(const std::set<std::string>& names) const {
    std::vector<Ref<IResourceCounter>> counters;
    for (auto& name : names) {
        auto destination = getDestination(name);
        if (auto counter = destination ? destination->counter() : nullptr) counters.push_back(counter);
    }
    for (auto& counter : counters) counter->freeze();
    return Lock([counters] {
        for (auto& counter : counters)
            if (counter) counter->unfreeze();
    });
}

}
