#include "data/profile/UserProfileSocialInfoController.h"

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(UserProfileSocialInfoController) {
    d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
}

void UserProfileSocialInfoController::initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::initialize(std::move(profile));
    auto service = D::i<ISocialNetworkService>();
    if (!service) return;
    service->loginCompleted().add({this, &UserProfileSocialInfoController::updateUserData});
    updateUserData();
}

void UserProfileSocialInfoController::updateUserData() {
    auto service = D::i<ISocialNetworkService>();
    std::string user = service->userId(), tag = service->socialNetworkTag();
    if (user.empty()) return;
    if (tag == "ok" || tag == "vk") userProfile_->socialNetworkIds()[tag] = user;
    userProfile_->saveUserProfile();
}

}
