#include "net/social/BaseSocialClientManager.h"

#include "core/log/DebugConsole.h"

namespace game {

void BaseSocialClientManager::onInitSuccess() {
    isInitComplete_ = true;
    initCompleted_.raise(true);
    if (isLogIn()) loadFriends();
}

void BaseSocialClientManager::onInitFailed(const std::string& message) {
    isInitComplete_ = false;
    DebugConsole::log("The social network can't be used: " + message, LogType::Warning);
    initCompleted_.raise(false);
}

void BaseSocialClientManager::onLogInSuccess() {
    friendsCache_.clear();
    usersCache_.clear();
    loginCompleted_.raise(true, LoginFailReason::Success, "");
    loadFriends();
}

void BaseSocialClientManager::onLogInFailed(LoginFailReason reason, const std::string& message) {
    friendsCache_.clear();
    usersCache_.clear();
    loginCompleted_.raise(false, reason, message);
}

void BaseSocialClientManager::loadFriends() {
    isLoadingFriends_ = true;
    for (auto type : {FriendsType::InvitableFriends, FriendsType::InAppFriends, FriendsType::AllFriends})
        if (!friendsCache_.contains(type)) return getFriends(type);
    isLoadingFriends_ = false;
}

void BaseSocialClientManager::onFriendsLoaded(const SocialUsers& friends, FriendsType type) {
    friendsCache_[type] = friends;
    normalizeFriendsCache();
    friendsListLoaded_.raise(friendsCache_[type], type);
    loadFriends();
}

void BaseSocialClientManager::onFriendsLoadingFailed(FriendsType type, const std::string& message) {
    DebugConsole::log("The friends can't be loaded: " + message, LogType::Warning);
    isLoadingFriends_ = false;
    friendsListLoaded_.raise({}, type);
}

// Each person is one object in all lists, and knows whether they play this game.
void BaseSocialClientManager::normalizeFriendsCache() {
    for (auto& [type, friends] : friendsCache_)
        for (auto& one : friends) one = usersCache_.try_emplace(one->id(), one).first->second;
    for (auto type : {FriendsType::InvitableFriends, FriendsType::InAppFriends}) // who is in both plays it
        if (auto list = friendsCache_.find(type); list != friendsCache_.end())
            for (auto& one : list->second) one->setAppInstalled(type == FriendsType::InAppFriends);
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
