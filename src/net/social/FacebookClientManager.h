// The player in the social network whose kit is Sdk::social(): log-in, friends, and what the player tells them.
//
// The network remembers the player over a restart, so init() may end in a log-in. Held by a shared_ptr.
#pragma once

#include "net/social/AppRequest.h"
#include "net/social/BaseSocialClientManager.h"
#include "net/social/FacebookAppInfo.h"
#include "net/social/FacebookAppRequestObject.h"

namespace game {

class FacebookClientManager : public BaseSocialClientManager,
                              public std::enable_shared_from_this<FacebookClientManager> {
public:
    using Parameters = FacebookGraphNode::Parameters;

    static constexpr const char *userProfileFields = "id,name,installed,gender,picture",
                                *emailPermission = "email", *publishPermission = "publish_actions";

    explicit FacebookClientManager(bool friendsAllowed)
        : friendsAllowed_(friendsAllowed) {} // no: all lists are empty

    bool isLogIn() const override;        // also known by name
    bool isInitComplete() const override; // logged in, and the network has told of this game
    std::string socialNetworkTag() const override { return fbNetworkTag; }
    std::string accessToken() const override;
    bool isCapabilitySupported(SocialClientCapability capability) const override {
        return capability == SocialClientCapability::MultipleInvite;
    }

    void init() override;
    void logIn() override;
    void logOut() override;
    void getFriends(FriendsType type) override;
    void inviteFriends(const SocialUsers& friends, const std::string& text) override;
    void sendNotification(const SocialUsers& friends, const std::string& text) override;
    void postToUserPage(const UserPagePost& post) override { postCustomStories(post.text, post.parameters); }
    void postCustomStories(const std::string& actionType, const Parameters& objectParameters);
    void sendAppRequest(const RequestModel& requestModel, const Parameters& objectParameters = {});
    void createRequestList(const JSONNode& dataSource); // a message that the player has got
    // Asks the player for the right to publish, if need be. `postEvent` gets the new thing's id; empty: it wasn't posted.
    void postFacebookGraphNode(std::shared_ptr<FacebookGraphNode> node, Action<std::string> postEvent,
                               const Parameters& parameters = {});
    void clearClientData() override;

    const std::vector<std::shared_ptr<FacebookAppRequestObject>>& activeRequests() const {
        return activeRequests_;
    }

protected:
    SocialUserPtr createSocialUser(const std::string& uid) override;
    void loadUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done) override;
    void setUser(SocialUserPtr user) override {
        if (user) BaseSocialClientManager::setUser(std::move(user));
    }
    void onInitSuccess() override;

private:
    void onLoggedIn(const SocialSdk::Answer& answer);
    void facebookLogInSuccess();
    void userInfoLoaded();
    void loadNextList();
    void askForFriends(FriendsType part);
    void onFbFriendsLoaded(FriendsType part, const std::optional<SocialUsers>& friends);
    void post(const std::shared_ptr<FacebookGraphNode>& node, const Action<std::string>& postEvent,
              const Parameters& parameters);
    void invite(const SocialUsers& friends, const std::string& text, Action<UserActionResults> done);

    const bool friendsAllowed_;
    std::vector<std::shared_ptr<FacebookAppRequestObject>> activeRequests_;
    std::shared_ptr<FacebookAppInfo> appInfo_;
    std::optional<FriendsType> loadingType_; // the list that is being asked for
    int visit_ = 0; // counts log-ins: what an earlier one has asked for comes too late
    bool isLoggingIn_ = false, userDataLoaded_ = false;
};

}
