// The one ISocialNetworkService that the game knows: passes everything on to the client of the present network. Who listens here
// hears each client in its turn, and none any more once another one has taken its place.
#pragma once

#include "net/social/SocialClientFactory.h"

namespace game {

// Keeps its own set of events, apart from the client's, so that listeners subscribe once and stay
// subscribed through every switch. Questions and requests go straight to the client of the moment,
// which therefore must never be null.
class SocialClientSwitcher : public ISocialNetworkService {
public:
    using Client = SocialClientFactory::Client;

    // The body runs when all members exist, which matters because the relays refer to the events
    // declared below.
    explicit SocialClientSwitcher(Client client) { switchClient(std::move(client)); }
    // A copy would be missing from the relays, whose handlers hold this object's address.
    SocialClientSwitcher(const SocialClientSwitcher&) = delete;
    // Clients are shared and may outlive this object; their events must not keep handlers that
    // point to it.
    ~SocialClientSwitcher() { unsubscribe(); }

    const Client& getClient() const { return client_; }
    // Dereferences the new client at once, so null isn't allowed. Events that the old client still
    // raises are dropped.
    void switchClient(Client newClient); // which has yet to be started and logged in, through this object

    Event<bool, LoginFailReason, std::string>& loginCompleted() override { return loginCompleted_; }
    Event<bool, std::string>& logoutCompleted() override { return logoutCompleted_; }
    Event<bool>& initCompleted() override { return initCompleted_; }
    Event<std::optional<SocialUsers>, FriendsType>& friendsListLoaded() override {
        return friendsListLoaded_;
    }
    Event<UserActionResults>& friendsInviteComplete() override { return friendsInviteComplete_; }
    Event<UserActionResults>& notificationSent() override { return notificationSent_; }
    Event<bool>& postToUserPageFinished() override { return postToUserPageFinished_; }

    // Answers can change from one call to the next when the client is switched in between.
    SocialUserPtr user() const override { return client_->user(); }
    bool isLogIn() const override { return client_->isLogIn(); }
    std::string socialNetworkTag() const override { return client_->socialNetworkTag(); }
    std::string accessToken() const override { return client_->accessToken(); }
    bool isLoadingFriends() const override { return client_->isLoadingFriends(); }

    void init() override { client_->init(); }
    void logIn() override { client_->logIn(); }
    void logOut() override { client_->logOut(); }
    void getFriends(FriendsType type) override { client_->getFriends(type); }
    std::optional<SocialUsers> getCachedFriends(FriendsType type) override {
        return client_->getCachedFriends(type);
    }
    void inviteFriends(const SocialUsers& friends, const std::string& text) override {
        client_->inviteFriends(friends, text);
    }
    void sendNotification(const SocialUsers& users, const std::string& text) override {
        client_->sendNotification(users, text);
    }
    void postToUserPage(const UserPagePost& message) override { client_->postToUserPage(message); }
    // The callback goes to the client itself and passes no relay, so a switch doesn't silence it
    // here.
    void getUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done) override {
        client_->getUserInfo(uids, std::move(done));
    }
    bool isCapabilitySupported(SocialClientCapability capability) const override {
        return client_->isCapabilitySupported(capability);
    }
    void groupsJoin(const std::string& groupId, Action<bool> done) override {
        client_->groupsJoin(groupId, std::move(done));
    }

private:
    template<class... Args> void relay(Event<Args...>& from, const Event<Args...>& to);
    void unsubscribe();

    Client client_;
    // One entry for each relayed event, seven after a switch; each removes its handler from the
    // client's event.
    std::vector<std::function<void()>> unsubscribing_;
    Event<bool, LoginFailReason, std::string> loginCompleted_;
    Event<bool, std::string> logoutCompleted_;
    Event<bool> initCompleted_;
    Event<std::optional<SocialUsers>, FriendsType> friendsListLoaded_;
    Event<UserActionResults> friendsInviteComplete_, notificationSent_;
    Event<bool> postToUserPageFinished_;
};

}
