// Remembers who the player is in the social networks.
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "data/profile/BaseUserProfileInfoController.h"

namespace game {

class UserProfileSocialInfoController : public BaseUserProfileInfoController {
public:
    // Without a social network service this does no more than the base.
    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    static void describe(Describe<UserProfileSocialInfoController>&);

private:
    void onLoginCompleted(bool isSuccess, LoginFailReason, const std::string&);
    // Does nothing unless the player is logged in; otherwise it also saves the profile.
    void updateUserData();
};

}
