// Divides the player's time into sessions: one ends when the game was left for half an hour.
#pragma once

#include "data/profile/BaseUserProfileInfoController.h"
#include "engine/base/Steplet.h"

namespace game {

class UserProfileSessionInfoController : public BaseUserProfileInfoController {
public:
    static constexpr int newSessionGap = 1800; // seconds
    static constexpr size_t maxStoredSessions = 50;

    // The player is back after such a time, and finds the game as it was. Nobody has come back when only the clock was set, though
    // that begins a session, too.
    Event<> returned;

    ~UserProfileSessionInfoController() override { ticks_.stop(); }

    int currentSessionID(); // also before the profile is loaded
    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    void onSave() override;
    static void describe(Describe<UserProfileSessionInfoController>&);

private:
    static Steplet tick(std::weak_ptr<UserProfileSessionInfoController> controller);
    void checkNewSession();
    void startNewSession();

    std::optional<int> currentSessionID_;
    int64_t lastTime_ = 0;  // when the game was last known to run
    double lastUptime_ = 0; // likewise, by the clock that nobody can set
    Steplet ticks_;
};

}
