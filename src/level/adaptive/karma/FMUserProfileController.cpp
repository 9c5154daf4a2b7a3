/*
 * Makes the base controller work with an FMUserProfile, which brings its own FMUserProfileModel,
 * by overriding the factory method.
 */
#include "level/adaptive/karma/FMUserProfileController.h"

#include "level/adaptive/karma/FMUserProfile.h"

namespace game {

DESCRIBE(FMUserProfileController) { d.base<UserProfileController>(); }

std::shared_ptr<UserProfileProvider> FMUserProfileController::createUserProfileProvider() {
    return std::make_shared<FMUserProfile>();
}

}
