// Base of those who speak to a social network. Keeps who is logged in, everybody met so far, and the lists of friends.
//
// A client asks its network and then reports with one of the `on…` functions: `logIn` ends in `onLogInSuccess` or
// `onLogInFailed`, `getFriends` in `onFriendsLoaded` or `onFriendsLoadingFailed`, and so on. After each log-in the three
// lists are loaded one after the other; one that can't be had doesn't hold up the others.
#pragma once

#include "core/ports/ISocialNetworkService.h"

namespace game {

class BaseSocialClientManager : public ISocialNetworkService {
public:
    static constexpr const char *okNetworkTag = "ok", *vkNetworkTag = "vk", *fbNetworkTag = "fb";

    Event<bool, LoginFailReason, std::string>& loginCompleted() override { return loginCompleted_; }
    Event<bool, std::string>& logoutCompleted() override { return logoutCompleted_; }
    Event<bool>& initCompleted() override { return initCompleted_; }
    Event<std::optional<SocialUsers>, FriendsType>& friendsListLoaded() override {
        return friendsListLoaded_;
    }
    Event<UserActionResults>& friendsInviteComplete() override { return friendsInviteComplete_; }
    Event<UserActionResults>& notificationSent() override { return notificationSent_; }
    Event<bool>& postToUserPageFinished() override { return postToUserPageFinished_; }

    SocialUserPtr user() const override { return user_; }
    bool isLogIn() const override { return isLogIn_; }
    virtual bool isInitComplete() const { return isInitComplete_; }
    std::string accessToken() const override { return {}; }
    bool isLoadingFriends() const override { return isLoadingFriends_; }

    // What a network doesn't have does nothing, or answers that it didn't work.
    void init() override {}
    void logIn() override {}
    void logOut() override {}
    void getFriends(FriendsType type) override { onFriendsLoadingFailed(type, "this network has none"); }
    std::optional<SocialUsers> getCachedFriends(FriendsType type) override;
    void inviteFriends(const SocialUsers& friends, const std::string& text) override;
    void sendNotification(const SocialUsers& users, const std::string& text) override;
    void postToUserPage(const UserPagePost& message) override;
    void getUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done) override;
    bool isCapabilitySupported(SocialClientCapability) const override { return false; }
    void groupsJoin(const std::string& groupId, Action<bool> done) override;
    virtual void clearClientData() {}

protected:
    virtual SocialUserPtr createSocialUser(const std::string& uid) = 0;
    // Called when one of them isn't known yet.
    virtual void loadUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done);

    virtual void setUser(SocialUserPtr user) { user_ = std::move(user); }
    void setLogIn(bool isLogIn) { isLogIn_ = isLogIn; }

    virtual void onInitSuccess();
    void onInitFailed(const std::string& message);
    void onLogInSuccess();
    void onLogInFailed(LoginFailReason reason, const std::string& message);
    void onLogoutSuccess() { logoutCompleted_.raise(true, ""); }
    void onLogoutFailed(const std::string& message) { logoutCompleted_.raise(false, message); }
    void keepFriends(const SocialUsers& friends, FriendsType type);
    void forgetFriends();
    void onFriendsLoaded(const SocialUsers& friends, FriendsType type); // keeps them, too
    void onFriendsLoadingFailed(FriendsType type, const std::string& message);
    static UserActionResults sameResult(const SocialUsers& users, bool result);

    std::map<std::string, SocialUserPtr> usersCache_; // everybody met since the log-in

private:
    void loadFriends();

    Event<bool, LoginFailReason, std::string> loginCompleted_;
    Event<bool, std::string> logoutCompleted_;
    Event<bool> initCompleted_;
    Event<std::optional<SocialUsers>, FriendsType> friendsListLoaded_;
    Event<UserActionResults> friendsInviteComplete_, notificationSent_;
    Event<bool> postToUserPageFinished_;

    std::map<FriendsType, SocialUsers> friendsCache_;
    std::set<FriendsType> failedLists_; // since the log-in
    SocialUserPtr user_;
    bool isLogIn_ = false, isInitComplete_ = false, isLoadingFriends_ = false;
};

}
