// Fills a part of the player's profile from its source. Add it with UserProfileController::addUserDataController().
#pragma once

#include "data/profile/UserProfileProvider.h"

namespace game {

class BaseUserProfileInfoController : public std::enable_shared_from_this<BaseUserProfileInfoController> {
public:
    virtual ~BaseUserProfileInfoController() = default;
    // Once the profile is loaded.
    virtual void initialize(std::shared_ptr<UserProfileProvider> profile) {
        userProfile_ = std::move(profile);
    }
    virtual void onSave() {} // before each save
    Event<> dataUpdated;

protected:
    std::shared_ptr<UserProfileProvider> userProfile_; // null before Initialize
};

}
