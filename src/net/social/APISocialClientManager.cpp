#include "net/social/APISocialClientManager.h"

#include "net/social/UserActions.h"

namespace game {

using enum FriendsType;

void APISocialClientManager::beginRequest() {
    if (!api_) throw Error("Social manager not initted or not logged in");
    if (std::exchange(requestInProgress_, true)) throw ConcurrentCallException();
}

void APISocialClientManager::getFriends(FriendsType type) {
    if (auto cached = api_ ? getCachedFriends(type) : std::nullopt) return onFriendsLoaded(*cached, type);
    beginRequest();
    loadNextList(type);
}

// Who can be invited is everybody without those who play.
void APISocialClientManager::loadNextList(FriendsType type) {
    for (auto part : {InAppFriends, AllFriends}) {
        if ((type != part && type != InvitableFriends) || getCachedFriends(part)) continue;
        auto fail = [=, this](const std::string& reason) {
            requestInProgress_ = false;
            onFriendsLoadingFailed(type, reason);
        };
        UserInfoLoader::Done loaded{
            this, [=, this](const std::optional<SocialUsers>& users, const std::string& reason) {
                if (!users) return fail(reason);
                keepFriends(*users, part);
                loadNextList(type);
            }};
        Action<std::optional<BaseSocialAPI::Ids>, std::string> listed{
            this, [=, this](const std::optional<BaseSocialAPI::Ids>& ids, const std::string& reason) {
                if (!ids) return fail(reason);
                std::make_shared<UserInfoLoader>(api_, *ids, loaded)->startLoading();
            }};
        if (part == InAppFriends)
            return api_->ask(&BaseSocialAPI::friendsGetAppUsersFinished, &BaseSocialAPI::friendsGetAppUsers,
                             listed);
        return api_->ask(&BaseSocialAPI::friendsGetFinished, &BaseSocialAPI::friendsGet, listed);
    }
    requestInProgress_ = false;
    if (type != InvitableFriends) return onFriendsLoaded(*getCachedFriends(type), type);
    SocialUsers others = *getCachedFriends(AllFriends), playing = *getCachedFriends(InAppFriends);
    std::set<SocialUserPtr> players(playing.begin(), playing.end());
    std::erase_if(others, [&](auto& user) { return players.contains(user); });
    onFriendsLoaded(others, InvitableFriends);
}

void APISocialClientManager::loadUserInfo(const std::vector<std::string>& uids,
                                          Action<UserActionResults> done) {
    beginRequest();
    UserInfoLoader::Done loaded{
        this, [=, this](const std::optional<SocialUsers>& users, const std::string&) {
            requestInProgress_ = false;
            UserActionResults results;
            for (auto& user : users.value_or(SocialUsers()))
                results.push_back({usersCache_.try_emplace(user->id(), user).first->second, true});
            if (!users)
                for (auto& uid : uids) results.push_back({createSocialUser(uid), false});
            done(results);
        }};
    std::make_shared<UserInfoLoader>(api_, uids, loaded)->startLoading();
}

template<class Actions> void APISocialClientManager::actFor(const SocialUsers& users, const std::string& text,
                                                            Event<UserActionResults>& finished) {
    beginRequest();
    std::make_shared<Actions>(api_, users, text,
                              Action<UserActionResults>{this,
                                                        [this, &finished](const UserActionResults& results) {
                                                            requestInProgress_ = false;
                                                            finished.raise(results);
                                                        }})
        ->start();
}

void APISocialClientManager::inviteFriends(const SocialUsers& friends, const std::string& text) {
    actFor<AppInviter>(friends, text, friendsInviteComplete());
}

void APISocialClientManager::sendNotification(const SocialUsers& users, const std::string& text) {
    actFor<NotificationSender>(users, text, notificationSent());
}

void APISocialClientManager::logOut() {
    if (state_ == ClientState::LoggedIn) state_ = ClientState::NotLoggedIn;
    forgetFriends();
    onLogoutSuccess();
}

}
