#include "net/social/BaseSocialClientManager.h"

#include "core/log/DebugConsole.h"

namespace game {

void BaseSocialClientManager::onInitSuccess() {
    isInitComplete_ = true;
    initCompleted_.raise(true);
    failedLists_.clear();
    if (isLogIn()) loadFriends();
}

void BaseSocialClientManager::onInitFailed(const std::string& message) {
    isInitComplete_ = false;
    DebugConsole::log("The social network can't be used: " + message, LogType::Warning);
    initCompleted_.raise(false);
}

void BaseSocialClientManager::onLogInSuccess() {
    forgetFriends();
    loginCompleted_.raise(true, LoginFailReason::Success, "");
    loadFriends();
}

void BaseSocialClientManager::onLogInFailed(LoginFailReason reason, const std::string& message) {
    forgetFriends();
    loginCompleted_.raise(false, reason, message);
}

void BaseSocialClientManager::forgetFriends() {
    friendsCache_.clear();
    usersCache_.clear();
    failedLists_.clear();
}

void BaseSocialClientManager::loadFriends() {
    isLoadingFriends_ = true;
    for (auto type : {FriendsType::InvitableFriends, FriendsType::InAppFriends, FriendsType::AllFriends}) {
        if (friendsCache_.contains(type) || failedLists_.contains(type)) continue;
        try {
            getFriends(type);
        } catch (const ConcurrentCallException&) { // its answer leads back here
        }
        return;
    }
    isLoadingFriends_ = false;
}

void BaseSocialClientManager::onFriendsLoaded(const SocialUsers& friends, FriendsType type) {
    keepFriends(friends, type);
    friendsListLoaded_.raise(friendsCache_[type], type);
    loadFriends();
}

void BaseSocialClientManager::onFriendsLoadingFailed(FriendsType type, const std::string& message) {
    DebugConsole::log("The friends can't be loaded: " + message, LogType::Warning);
    failedLists_.insert(type);
    friendsListLoaded_.raise({}, type);
    if (isLoadingFriends_) loadFriends();
}

// Each person is one object in all lists, stands in a list once, and knows whether they play this game.
void BaseSocialClientManager::keepFriends(const SocialUsers& friends, FriendsType type) {
    SocialUsers list;
    std::set<std::string> ids;
    for (auto& one : friends)
        if (ids.insert(one->id()).second)
            list.push_back(usersCache_.try_emplace(one->id(), one).first->second);
    friendsCache_[type] = std::move(list);
    for (auto known : {FriendsType::InvitableFriends, FriendsType::InAppFriends}) // who is in both plays it
        for (auto& one : friendsCache_.contains(known) ? friendsCache_[known] : SocialUsers())
            one->setAppInstalled(known == FriendsType::InAppFriends);
}

std::optional<SocialUsers> BaseSocialClientManager::getCachedFriends(FriendsType type) {
    auto list = friendsCache_.find(type);
    if (list == friendsCache_.end()) return {};
    return list->second;
}

UserActionResults BaseSocialClientManager::sameResult(const SocialUsers& users, bool result) {
    UserActionResults results;
    for (auto& user : users) results.push_back({user, result});
    return results;
}

void BaseSocialClientManager::inviteFriends(const SocialUsers& friends, const std::string&) {
    friendsInviteComplete_.raise(sameResult(friends, false));
}

void BaseSocialClientManager::sendNotification(const SocialUsers& users, const std::string&) {
    notificationSent_.raise(sameResult(users, false));
}

void BaseSocialClientManager::postToUserPage(const UserPagePost&) { postToUserPageFinished_.raise(false); }

void BaseSocialClientManager::groupsJoin(const std::string&, Action<bool> done) { done(false); }

void BaseSocialClientManager::getUserInfo(const std::vector<std::string>& uids,
                                          Action<UserActionResults> done) {
    if (!std::ranges::all_of(uids, [&](auto& uid) { return usersCache_.contains(uid); }))
        return loadUserInfo(uids, std::move(done));
    UserActionResults results;
    for (auto& uid : uids) results.push_back({usersCache_[uid], true});
    done(results);
}

void BaseSocialClientManager::loadUserInfo(const std::vector<std::string>& uids,
                                           Action<UserActionResults> done) {
    UserActionResults results;
    for (auto& uid : uids) {
        auto known = usersCache_.find(uid);
        bool isKnown = known != usersCache_.end();
        results.push_back({isKnown ? known->second : createSocialUser(uid), isKnown});
    }
    done(results);
}

}
