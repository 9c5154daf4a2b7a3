// The social network through which the player is known, and the friends there. Each call has exactly one answer.
#pragma once

#include "core/ports/ISocialUser.h"

namespace game {

enum class FriendsType {
    InAppFriends,
    AllFriends,
    InvitableFriends
}; // who plays this game, everybody, who doesn't
enum class LoginFailReason { UserCancelled, Unknown, Success };
enum class SocialClientCapability { MultipleInvite };

struct UserActionResult {
    SocialUserPtr user;
    bool result = false; // it has worked for this user
};
using UserActionResults = std::vector<UserActionResult>;

struct AppImageLink {
    std::string url, title;
};

// What the player tells on the own page.
struct UserPagePost {
    std::string text;
    std::vector<AppImageLink> images;
    std::map<std::string, std::string> parameters;
};

// Thrown by a call while another of its kind is still on its way.
class ConcurrentCallException : public std::exception {
public:
    const char* what() const noexcept override { return "a request of this kind is still on its way"; }
};

class ISocialNetworkService {
public:
    virtual ~ISocialNetworkService() = default;

    virtual Event<bool, LoginFailReason, std::string>& loginCompleted() = 0; // the text: why it has failed
    virtual Event<bool, std::string>& logoutCompleted() = 0;
    virtual Event<bool>& initCompleted() = 0;
    virtual Event<std::optional<SocialUsers>, FriendsType>&
    friendsListLoaded() = 0; // without a list: it has failed
    virtual Event<UserActionResults>& friendsInviteComplete() = 0;
    virtual Event<UserActionResults>& notificationSent() = 0;
    virtual Event<bool>& postToUserPageFinished() = 0;

    virtual SocialUserPtr user() const = 0; // who is logged in, or null
    virtual bool isLogIn() const = 0;
    virtual std::string socialNetworkTag() const = 0; // such as "fb"
    virtual std::string accessToken() const = 0; // proves to the game server who is logged in; never logged
    virtual bool isLoadingFriends() const = 0;

    virtual void init() = 0;
    virtual void logIn() = 0;
    virtual void logOut() = 0;
    virtual void getFriends(FriendsType type) = 0;
    virtual std::optional<SocialUsers> getCachedFriends(FriendsType type) = 0;
    virtual void inviteFriends(const SocialUsers& friends, const std::string& text) = 0;
    virtual void sendNotification(const SocialUsers& users, const std::string& text) = 0;
    virtual void postToUserPage(const UserPagePost& message) = 0;
    virtual void getUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done) = 0;
    virtual bool isCapabilitySupported(SocialClientCapability capability) const = 0;
    virtual void groupsJoin(const std::string& groupId, Action<bool> done) = 0;
};

}
