// The profile of this game's players, who have karma.
#pragma once

#include "data/profile/UserProfileModel.h"

namespace game {

class FMUserProfileModel : public UserProfileModel {
public:
    float baseKarma = 0;
    float overrideKarma = 0;           // counts in its place…
    int carmaOverrideAttemptsLeft = 0; // … for so many levels

    void forgetPlayer() override {
        UserProfileModel::forgetPlayer();
        baseKarma = overrideKarma = 0;
        carmaOverrideAttemptsLeft = 0;
    }
    void read(const JSONNode& json) override;
    JSONNode write() override;

private:
    template<class Visit> void karmaFields(Visit visit);
};

}
