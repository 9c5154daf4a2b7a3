// The profile with the player's karma: from -10, where levels resist, to 10, where they lend a hand. 0 is as tuned.
#pragma once

#include "data/profile/UserProfileProvider.h"
#include "level/adaptive/karma/FMUserProfileModel.h"

namespace game {

class FMUserProfile : public UserProfileProvider {
public:
    static constexpr float minKarma = -10, maxKarma = 10, beginnersKarma = 5;
    static constexpr int disableUntilLevel = 3; // until more is won, karma is that of a beginner

    FMUserProfile() : FMUserProfile(std::make_shared<FMUserProfileModel>()) {}

    static float clamp(float karma); // 0 for what is no number

    // All within the bounds.
    float baseKarma() const { return clamp(model().baseKarma); }
    float overrideKarma() const { return clamp(model().overrideKarma); }
    int carmaOverrideAttemptsLeft() const { return model().carmaOverrideAttemptsLeft; }
    void setBaseKarma(float value);
    void setOverrideKarma(float value);
    void setCarmaOverrideAttemptsLeft(int value);

    bool isKarmaOn() const { return maximalWonLevel() > disableUntilLevel; }
    float currentKarma() const;

private:
    explicit FMUserProfile(std::shared_ptr<FMUserProfileModel> model)
        : UserProfileProvider(std::move(model)) {}
    FMUserProfileModel& model() const { return static_cast<FMUserProfileModel&>(*model_); }
};

}
