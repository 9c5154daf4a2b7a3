// Keeps the player's attempts at levels in the profile, and answers what the choice of levels asks of it.
#pragma once

#include "core/eventbus/IGameEventObserver.h"
#include "data/profile/BaseUserProfileInfoController.h"
#include "models/catalogue/ILevelsProfile.h"

namespace game {

class AbstractInGameCycleController;
class LvlModel;

class UserProfileLevelInfoController : public BaseUserProfileInfoController,
                                       public IGameEventObserver,
                                       public ILevelsProfile {
public:
    static constexpr size_t maxStoredLevels = 200;

    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    void onSave() override;
    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override;

    int levelsFocusGroup() const override;
    int levelsAvailable() const override;
    int lostAttempts(const std::string& levelTitle, const std::string& episodeName) const override;
    int recentLosses(int attempts) const override;
    std::optional<DateTime> lastPurchase() const override;
    static void describe(Describe<UserProfileLevelInfoController>&);

private:
    void onLevelStarted(const LvlModel& level);
    void onLevelEnded(bool isWin, const GameEventsArgs& args);
    void onLevelUDChanged(const std::shared_ptr<LvlModel>& level, int stateBefore);
    void raiseMaximalWonLevel(const std::string& level);

    Ref<AbstractInGameCycleController>
        session_; // of the attempt that is last in the profile; absent once it ended
};

}
