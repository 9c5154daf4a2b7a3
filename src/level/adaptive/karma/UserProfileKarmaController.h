// Moves the player's karma (FMUserProfile) with each level that is won or lost, and with each boost that is used. For those
// who tune, the log tells after each level by which rule, and at which karma the level was played.
//
//   float karma = UserProfileKarmaController::karmaFor(*session->currentLvl());
#pragma once

#include "data/profile/BaseUserProfileInfoController.h"

namespace game {

class FMUserProfile;
class KarmaParametersProvider;
class LvlModel;
struct BoostUsed;

class UserProfileKarmaController : public BaseUserProfileInfoController {
public:
    // For those who tune levels: holds in every level, whoever plays.
    static inline std::optional<float> forcedKarma;
    // What a level is played with, from -10 to 10; 0 without a player's profile.
    static float karmaFor(const LvlModel& level);

    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    float getKarmaForLevel(const LvlModel& level) const;
    static void describe(Describe<UserProfileKarmaController>&);

private:
    float computePerLevelKarma(const LvlModel& level) const;
    void onLevelDataAdded();
    std::string recount(); // tells the rule
    std::string recountAfterWin(int stars);
    std::string recountAfterLoss(float progress);
    int countSuccessiveWins() const;
    int countAttempts() const; // at the last level, without a break
    void onBoostUsed(const BoostUsed& event);

    std::shared_ptr<FMUserProfile> profile_; // null before it is loaded
    std::shared_ptr<KarmaParametersProvider> parameters_;
};

}
