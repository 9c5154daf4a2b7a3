// Remembers who the player is in the social networks.
#pragma once

#include "data/profile/BaseUserProfileInfoController.h"

namespace game {

class UserProfileSocialInfoController : public BaseUserProfileInfoController {
public:
    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    static void describe(Describe<UserProfileSocialInfoController>&);

private:
    void updateUserData();
};

}
