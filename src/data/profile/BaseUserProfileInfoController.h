// Fills a part of the player's profile from its source. Every class below is found by its description, and
// UserProfileController makes one:
//
//   DESCRIBE(UserProfileSocialInfoController) {
//       d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
//   }
#pragma once

#include "data/profile/UserProfileProvider.h"

namespace game {

class BaseUserProfileInfoController : public Described,
                                      public std::enable_shared_from_this<BaseUserProfileInfoController> {
public:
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
