/*
 * Registers the profile controller and its part for the levels, and calls init() last, when both
 * can already be looked up.
 */
#include "app/startup/PlayerProfile.h"

#include "core/registry/ComponentProvider.h"
#include "level/adaptive/karma/FMUserProfileController.h"
#include "models/catalogue/ILevelsProfile.h"

namespace game {

DESCRIBE(PlayerProfile) { d.implements<IStartService>().creates<IStartService>(); }

void PlayerProfile::make() {
    auto profile = ComponentProvider::registerInSingleScope<FMUserProfileController>();
    ComponentProvider::registerComponent<ILevelsProfile>(profile->infoController<ILevelsProfile>());
    profile->init();
}

}
