#include "data/profile/UserProfileSocialInfoController.h"

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"

namespace game {

void UserProfileSocialInfoController::Initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::Initialize(std::move(profile));
    auto service = D::I<ISocialNetworkService>();
    if (!service) return;
    service->LoginCompleted().add({this, &UserProfileSocialInfoController::UpdateUserData});
    UpdateUserData();
}

void UserProfileSocialInfoController::UpdateUserData() {
    auto service = D::I<ISocialNetworkService>();
    std::string user = service->UserId(), tag = service->SocialNetworkTag();
    if (user.empty()) return;
    if (tag == "ok" || tag == "vk") _userProfile->SocialNetworkIds()[tag] = user;
    _userProfile->SaveUserProfile();
}

}
