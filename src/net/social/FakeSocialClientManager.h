// For trying things out: whoever the developer wants to be, without friends.
#pragma once

#include "net/social/BaseSocialClientManager.h"
#include "net/social/FakeSocialLoginWindow.h"

namespace game {

// Replaces the network by a window: logIn() only opens it, and the result comes later through
// onWindowClosed(). A failed log-in also ends an earlier one, as the state is set from the
// window's answer.
class FakeSocialClientManager : public BaseSocialClientManager,
                                public std::enable_shared_from_this<FakeSocialClientManager> {
public:
    static constexpr const char *tag = "fake", *savedUidKey = "FakeSocialClient_UID";

    std::string socialNetworkTag() const override { return tag; }
    void init() override;
    void logIn() override;
    void logOut() override;

protected:
    SocialUserPtr createSocialUser(const std::string& uid) override;

private:
    void onWindowClosed(bool isSuccessful, const std::string& uid);

    // The window of the log-in under way; while it is there, logIn() opens no second one.
    Ref<FakeSocialLoginWindow> window_;
};

}
