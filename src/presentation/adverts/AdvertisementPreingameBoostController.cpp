/*
 * Picks one boost name at random from a list and holds on to it.
 */
#include "presentation/adverts/AdvertisementPreingameBoostController.h"

#include "engine/base/Random.h"

namespace game {

DESCRIBE(AdvertisementPreingameBoostController) {
    d.base<Scriptlet>();
    d.field("resourceNames", &AdvertisementPreingameBoostController::resourceNames).tag("names", "resources");
}

const std::string& AdvertisementPreingameBoostController::resourceName() {
    // Once drawn, the name stays, so callers agree on it. An empty list gives an empty name.
    if (resourceName_.empty() && !resourceNames.empty())
        resourceName_ = resourceNames[size_t(Random::shared().range(0, int(resourceNames.size())))];
    return resourceName_;
}

}
