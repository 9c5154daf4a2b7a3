// Fills a part of the player's profile from its source. Add it with UserProfileController::AddUserDataController().
#pragma once

#include "data/profile/UserProfileProvider.h"

namespace game {

class BaseUserProfileInfoController : public std::enable_shared_from_this<BaseUserProfileInfoController> {
public:
    virtual ~BaseUserProfileInfoController() = default;
    // Once the profile is loaded.
    virtual void Initialize(std::shared_ptr<UserProfileProvider> profile) {
        _userProfile = std::move(profile);
    }
    virtual void OnSave() {} // before each save
    Event<> DataUpdated;

protected:
    std::shared_ptr<UserProfileProvider> _userProfile; // null before Initialize
};

}
