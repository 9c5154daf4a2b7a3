/*
 * Keeps a list of named nodes, filled in through the described fields, and finds one of them by
 * its name.
 */
#include "story/quests/questlog/FlyingRewardDestinationsContainer.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(FlyingRewardDestinationsContainer::Destination) {
    d.field("name", &Destination::name);
    d.field("node", &Destination::node);
}
DESCRIBE(FlyingRewardDestinationsContainer) {
    d.base<Scriptlet>();
    d.field("destinations", &FlyingRewardDestinationsContainer::destinations);
}

Ref<SceneNode> FlyingRewardDestinationsContainer::get(const std::string& name) const {
    // Searches from the front, so of two entries with the same name the first is found.
    auto found = std::ranges::find(destinations, name, &Destination::name);
    return found == destinations.end() ? Ref<SceneNode>() : found->node;
}

}
