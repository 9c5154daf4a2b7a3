// Owns the player's profile, and has it filled by its info controllers.
//
//   ComponentProvider::registerInSingleScope<UserProfileController>()->init();
//
// It needs no server: without one the profile is that of the last time, or a new one.
#pragma once

#include "core/ports/IUserProfileController.h"
#include "core/registry/Singleton.h"
#include "data/profile/BaseUserProfileInfoController.h"

namespace game {

struct ProgressReceived;

class UserProfileController : public Singleton<UserProfileController>, public IUserProfileController {
public:
    static constexpr double reloadRetryInterval = 20; // seconds

    void init(); // begins to load
    bool isInitialized() const override { return isInitialized_; }
    Event<>& dataUpdated() override { return dataUpdated_; } // not before isInitialized

    const std::shared_ptr<UserProfileProvider>& userProfile() const { return userProfile_; }
    static UserProfileProvider& profile() { return *instance()->userProfile(); } // while the program runs
    std::string focusGroupId() const override { return userProfile_->focusGroupId(); }
    void allowQuestFocusGroupChange() override { userProfile_->setQuestFocusGroupChangeAllowed(true); }

    // Null when there is none of this class.
    template<class T> std::shared_ptr<T> infoController() const {
        for (auto& one : controllers_)
            if (auto found = std::dynamic_pointer_cast<T>(one)) return found;
        return nullptr;
    }
    // Asks the game server for its statistics of the player, until it answers.
    void reloadServerInfo();

    void onCreate() override;
    static void describe(Describe<UserProfileController>&);

protected:
    virtual std::shared_ptr<UserProfileProvider> createUserProfileProvider() {
        return std::make_shared<UserProfileProvider>();
    }

private:
    void onDataThere();
    void onProgressReceived(const ProgressReceived& news);
    void onSaving();
    void onControllerUpdated();
    Steplet retryServerInfo();

    std::shared_ptr<UserProfileProvider> userProfile_;
    std::vector<std::shared_ptr<BaseUserProfileInfoController>> controllers_;
    Event<> dataUpdated_;
    bool isInitialized_ = false;
    Steplet nextTry_;
};

}
