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
    static constexpr size_t MAX_STORED_LEVELS = 200;

    void Initialize(std::shared_ptr<UserProfileProvider> profile) override;
    void OnSave() override;
    void OnNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override;

    int LevelsFocusGroup() const override;
    int LevelsAvailable() const override;
    int LostAttempts(const std::string& levelTitle, const std::string& episodeName) const override;
    int RecentLosses(int attempts) const override;
    std::optional<DateTime> LastPurchase() const override;

private:
    void OnLevelStarted(const LvlModel& level);
    void OnLevelEnded(bool isWin, const GameEventsArgs& args);
    void OnLevelUDChanged(const std::shared_ptr<LvlModel>& level, int stateBefore);
    void raiseMaximalWonLevel(const std::string& level);

    Ref<AbstractInGameCycleController>
        session_; // of the attempt that is last in the profile; absent once it ended
};

}
