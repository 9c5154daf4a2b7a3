// Owns the profile of this game's players.
#pragma once

#include "data/profile/UserProfileController.h"

namespace game {

class FMUserProfileController : public UserProfileController {
public:
    static void describe(Describe<FMUserProfileController>&);

protected:
    std::shared_ptr<UserProfileProvider> createUserProfileProvider() override;
};

}
