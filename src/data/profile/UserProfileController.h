// Owns the player's profile, and has it filled by its info controllers.
//
//   ComponentProvider::RegisterInSingleScope<UserProfileController>()->Init();
//
// It needs no server: without one the profile is that of the last time, or a new one.
#pragma once

#include "core/ports/IUserProfileController.h"
#include "core/registry/Singleton.h"
#include "data/profile/BaseUserProfileInfoController.h"

namespace game {

class UserProfileServerStatController;

class UserProfileController : public Singleton<UserProfileController>, public IUserProfileController {
public:
    static constexpr double RELOAD_RETRY_INTERVAL = 20; // seconds

    void Init(); // begins to load
    bool IsInitialized() const override { return isInitialized_; }
    Event<>& DataUpdated() override { return dataUpdated_; } // not before IsInitialized

    const std::shared_ptr<UserProfileProvider>& UserProfile() const { return userProfile_; }
    std::string FocusGroupId() const override { return userProfile_->FocusGroupId(); }
    void AllowQuestFocusGroupChange() override { userProfile_->SetQuestFocusGroupChangeAllowed(true); }

    void AddUserDataController(std::shared_ptr<BaseUserProfileInfoController> controller);
    // Asks the game server for its statistics of the player, until it answers.
    void ReloadServerInfo();

    void onCreate() override;
    static void describe(Describe<UserProfileController>&);

protected:
    virtual std::shared_ptr<UserProfileProvider> CreateUserProfileProvider() {
        return std::make_shared<UserProfileProvider>();
    }

private:
    void onLoaded();
    void onSaving();
    void onControllerUpdated();
    Steplet retryServerInfo();

    std::shared_ptr<UserProfileProvider> userProfile_;
    std::shared_ptr<UserProfileServerStatController> serverStatController_;
    std::vector<std::shared_ptr<BaseUserProfileInfoController>> controllers_;
    Event<> dataUpdated_;
    bool isInitialized_ = false;
};

}
