/*
 * Stores the player's id in a social network, at the start if already logged in and again after
 * each successful log-in.
 */
#include "data/profile/UserProfileSocialInfoController.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(UserProfileSocialInfoController) {
    d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
}

void UserProfileSocialInfoController::initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::initialize(std::move(profile));
    auto service = D::i<ISocialNetworkService>();
    // Nothing is subscribed without a service, so `updateUserData` isn't reached and does without
    // this check.
    if (!service) return;
    service->loginCompleted().add({this, &UserProfileSocialInfoController::onLoginCompleted});
    updateUserData();
}

void UserProfileSocialInfoController::onLoginCompleted(bool isSuccess, LoginFailReason, const std::string&) {
    if (isSuccess) updateUserData();
}

void UserProfileSocialInfoController::updateUserData() {
    auto service = D::i<ISocialNetworkService>();
    if (!service->isLogIn()) return;
    std::string tag = service->socialNetworkTag();
    // Other networks leave the map alone, though the profile is saved all the same.
    if (tag == "ok" || tag == "vk") userProfile_->socialNetworkIds()[tag] = service->user()->id();
    userProfile_->saveUserProfile();
}

}
