// Base of clients that speak to a network through its web API. A network's own class logs the player in, and then sets `api_`.
#pragma once

#include "net/social/BaseSocialAPI.h"
#include "net/social/BaseSocialClientManager.h"
#include "net/social/UserInfoLoader.h"

namespace game {

class APISocialClientManager : public BaseSocialClientManager,
                               public std::enable_shared_from_this<APISocialClientManager> {
public:
    // Those between belong to the network's own pages.
    enum class ClientState {
        NotLoggedIn,
        AuthPageLoading,
        AuthPageShown,
        LoggedIn,
        PostPageLoading,
        PostPageShown,
        NotificationPageLoading,
        NotificationPageShown,
        InvitePageLoading,
        InvitePageShown
    };

    // These throw when nobody is logged in.
    void getFriends(FriendsType type) override;
    void inviteFriends(const SocialUsers& friends, const std::string& text) override;
    void sendNotification(const SocialUsers& users, const std::string& text) override;
    void init() override { requestInProgress_ = false; }
    void logOut() override;

protected:
    void loadUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done) override;

    std::shared_ptr<BaseSocialAPI> api_;
    ClientState state_ = ClientState::NotLoggedIn;

private:
    void beginRequest();
    void loadNextList(FriendsType type);
    template<class Actions>
    void actFor(const SocialUsers& users, const std::string& text, Event<UserActionResults>& finished);

    bool requestInProgress_ = false; // one at a time
};

}
