// Keeps the player's profile in "userprofile.json".
#pragma once

#include "data/profile/AbstractUserProfileProvider.h"

namespace game {

class UserProfileProvider : public AbstractUserProfileProvider,
                            public std::enable_shared_from_this<UserProfileProvider> {
public:
    static constexpr const char* fileName = "userprofile.json";
    static constexpr std::chrono::days clearAdvertisementDelay{14}; // older records of ads are dropped

    explicit UserProfileProvider(
        std::shared_ptr<UserProfileModel> model = std::make_shared<UserProfileModel>())
        : AbstractUserProfileProvider(std::move(model)) {}

    void loadUserProfile() override;
    void saveUserProfile() override; // not before it is loaded
    Event<> saving;                  // for who has something to add

private:
    void onRead(const JSONClass& document);
};

}
