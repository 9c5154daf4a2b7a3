/*
 * Keeps two versions: the focus group's in original_ and the one in force in model_. The
 * controller registers itself in make, subscribes to changes of group and profile and reads the
 * group once; onLevelLoaded then lets a level's own version take over.
 */
#include "level/adaptive/karma/AdaptivityVersionController.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IFocusGroupController.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(AdaptivityVersionController) { d.implements<IStartService>().creates<IStartService>(); }

int AdaptivityVersionController::versionOf(const InGameModel& level) {
    return forcedVersion.value_or(level.adaptivityVersion);
}

// A shared_ptr must own the object by now, or shared_from_this throws.
void AdaptivityVersionController::make() {
    ComponentProvider::registerComponent<AdaptivityVersionController>(shared_from_this());
    if (auto groups = D::i<IFocusGroupController>())
        groups->focusGroupChanged().add({this, &AdaptivityVersionController::trySetModel});
    if (auto profile = D::i<IUserProfileController>())
        profile->dataUpdated().add({this, &AdaptivityVersionController::trySetModel});
    trySetModel();
}

void AdaptivityVersionController::trySetModel() {
    auto profile = D::i<UserProfileController>();
    // Both models stay as they were, which at the start is version 1.
    if (!profile) return DebugConsole::log("Default AdaptivityVersionModel");
    model_ = original_ = AdaptivityVersionModel(profile->userProfile()->focusGroup().adaptivityVersion);
    DebugConsole::log("AdaptivityVersionModel ver" + std::to_string(model_.version));
}

void AdaptivityVersionController::onLevelLoaded(const InGameModel& level) {
    // Below 1 there is no own version, and the group's comes back into force.
    int own = versionOf(level);
    model_ = own >= 1 ? AdaptivityVersionModel(own) : original_;
}

}
