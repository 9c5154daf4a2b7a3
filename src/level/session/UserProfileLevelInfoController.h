// Keeps the player's attempts at levels in the profile, and answers what the choice of levels asks of it.
#pragma once

#include "data/profile/BaseUserProfileInfoController.h"
#include "models/catalogue/ILevelsProfile.h"

namespace game {

class AbstractInGameCycleController;
class LvlModel;
struct BoostUsed;

class UserProfileLevelInfoController : public BaseUserProfileInfoController, public ILevelsProfile {
public:
    static constexpr size_t maxStoredLevels = 200;

    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    void onSave() override;

    int levelsFocusGroup() const override;
    int levelsAvailable() const override;
    int lostAttempts(const std::string& levelTitle, const std::string& episodeName) const override;
    int recentLosses(int attempts) const override;
    std::optional<DateTime> lastPurchase() const override;
    static void describe(Describe<UserProfileLevelInfoController>&);

private:
    void onLevelStarted();
    void onBoostUsed(const BoostUsed& event);
    void onLevelEnded(bool isWin, std::optional<int> stars);
    void onLevelUDChanged(const std::shared_ptr<LvlModel>& level, int stateBefore);
    void raiseMaximalWonLevel(const LvlModel& level);

    // Of the attempt that is last in the profile; absent once it ended.
    Ref<AbstractInGameCycleController> session_;
};

}
