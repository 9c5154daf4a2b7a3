// Divides the player's time into sessions: one ends when the game was left for half an hour.
#pragma once

#include "data/profile/BaseUserProfileInfoController.h"
#include "engine/base/Steplet.h"

namespace game {

class UserProfileSessionInfoController : public BaseUserProfileInfoController {
public:
    static constexpr int NEW_SESSION_GAP = 1800; // seconds

    ~UserProfileSessionInfoController() override { ticks_.stop(); }

    int CurrentSessionID(); // also before the profile is loaded
    void Initialize(std::shared_ptr<UserProfileProvider> profile) override;
    void OnSave() override;

private:
    static Steplet tick(std::weak_ptr<UserProfileSessionInfoController> controller);
    void CheckNewSession();
    void StartNewSession();

    std::optional<int> currentSessionID_;
    int lastTime_ = 0; // when the game was last known to run
    Steplet ticks_;
};

}
