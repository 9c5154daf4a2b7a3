#include "net/social/FacebookClientManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/AutoRotationLocker.h"
#include "engine/device/sdk/Sdk.h"
#include "net/social/FacebookCustomStories.h"
#include "net/social/FacebookInviteRequest.h"
#include "net/social/FacebookProxy.h"

namespace game {

using enum FriendsType;

static void tell(const std::string& text) { DebugConsole::log("FacebookClientManager", text); }

bool FacebookClientManager::isLogIn() const { return userDataLoaded_ && Sdk::social().session(); }

bool FacebookClientManager::isInitComplete() const {
    return Sdk::social().session() && appInfo_ && appInfo_->isAppInfoLoaded();
}

std::string FacebookClientManager::accessToken() const {
    auto session = Sdk::social().session();
    return session ? session->token : "";
}

SocialUserPtr FacebookClientManager::createSocialUser(const std::string& uid) {
    return std::make_shared<FacebookUser>(uid);
}

void FacebookClientManager::init() {
    const Action<> started{this, &FacebookClientManager::onInitSuccess};
    auto proxy = ComponentProvider::registerInSingleScope<FacebookProxy>();
    proxy->fbInitialized.remove(started); // of an earlier call that still waits
    proxy->fbInitialized.add(started);
    proxy->init();
}

void FacebookClientManager::onInitSuccess() {
    D::i<FacebookProxy>()->fbInitialized.remove({this, &FacebookClientManager::onInitSuccess});
    tell("the network is there");
    BaseSocialClientManager::onInitSuccess();
    if (Sdk::social().session() && !isLogIn() && !isLoggingIn_) facebookLogInSuccess();
}

void FacebookClientManager::logIn() {
    if (isLoggingIn_) return; // that one's answer is for all
    if (auto session = Sdk::social().session())
        return isLogIn() && user()->id() == session->userId ? onLogInSuccess() : facebookLogInSuccess();
    isLoggingIn_ = true;
    AutoRotationLocker::lock();
    Sdk::social().logIn({emailPermission}, {this, &FacebookClientManager::onLoggedIn});
}

void FacebookClientManager::onLoggedIn(const SocialSdk::Answer& answer) {
    AutoRotationLocker::release();
    isLoggingIn_ = false;
    if (Sdk::social().session()) return facebookLogInSuccess();
    auto reason = answer.isCancelled ? LoginFailReason::UserCancelled : LoginFailReason::Unknown;
    std::string message = answer.error.value_or("result.Error == null");
    tell("no log-in: " + message);
    onLogInFailed(reason, message);
}

// The network knows the player, and is asked for the name.
void FacebookClientManager::facebookLogInSuccess() {
    ++visit_;
    isLoggingIn_ = true;
    userDataLoaded_ = false;
    loadingType_.reset();
    auto session = Sdk::social().session();
    auto user = std::make_shared<FacebookUser>(session->userId);
    user->setName(session->name);
    setUser(user);
    user->getActionCompleted.add({this, [this, visit = visit_] {
                                      if (visit == visit_ && !userDataLoaded_) userInfoLoaded();
                                  }});
    user->updateUserData("");
    appInfo_ = FacebookAppInfo::load();
}

// Without a connection the player stays logged in, with the session's name; a session that is over is none any more.
void FacebookClientManager::userInfoLoaded() {
    isLoggingIn_ = false;
    userDataLoaded_ = true;
    tell(isLogIn() ? "logged in" : "the session is over");
    if (isLogIn())
        onLogInSuccess();
    else
        onLogInFailed(LoginFailReason::Unknown, "the session is over");
}

void FacebookClientManager::logOut() {
    ++visit_;
    isLoggingIn_ = userDataLoaded_ = false;
    loadingType_.reset();
    forgetFriends();
    Sdk::social().logOut({this, [this](const SocialSdk::Answer& answer) {
                              tell(answer.error ? "no log-out: " + *answer.error : "logged out");
                              answer.error ? onLogoutFailed(*answer.error) : onLogoutSuccess();
                          }});
}

void FacebookClientManager::getFriends(FriendsType type) {
    if (auto cached = getCachedFriends(type)) return onFriendsLoaded(*cached, type);
    if (!friendsAllowed_) return onFriendsLoaded({}, type);
    if (!isLogIn()) return onFriendsLoadingFailed(type, "nobody is logged in");
    if (loadingType_) throw ConcurrentCallException();
    loadingType_ = type;
    loadNextList();
}

// All friends are those of the two other lists.
void FacebookClientManager::loadNextList() {
    const FriendsType type = *loadingType_;
    for (auto part : {InvitableFriends, InAppFriends})
        if ((type == part || type == AllFriends) && !getCachedFriends(part)) return askForFriends(part);
    loadingType_.reset();
    if (type != AllFriends) return onFriendsLoaded(*getCachedFriends(type), type);
    SocialUsers all = *getCachedFriends(InvitableFriends), playing = *getCachedFriends(InAppFriends);
    all.insert(all.end(), playing.begin(), playing.end());
    onFriendsLoaded(all, AllFriends);
}

// None when it isn't a list. Some networks don't tell who can be invited.
static std::optional<SocialUsers> friendsIn(const std::string& text, FriendsType part) {
    JSONNode answer = FacebookSdkHelper::getDataFromFbResult(text), data = answer["data"];
    bool isSilent = answer != nullptr && data == nullptr && part == InvitableFriends;
    if (!data.isArray() && !isSilent) return {};
    SocialUsers friends;
    int strangers = 0;
    for (auto& one : data.childs()) {
        auto user = std::make_shared<FacebookUser>();
        if (user->parse(one))
            friends.push_back(user);
        else
            ++strangers;
    }
    tell(Text::format("{0} friends {1}", friends.size(), part == InAppFriends ? "play" : "can be invited"));
    if (strangers) DebugConsole::log(Text::format("{0} friends have no id", strangers), LogType::Warning);
    return friends;
}

// There may be thousands: they are made beside the main thread.
void FacebookClientManager::askForFriends(FriendsType part) {
    auto arrived = [=, this, visit = visit_](const JobResult<std::optional<SocialUsers>>& friends) {
        if (visit == visit_) onFbFriendsLoaded(part, friends.error() ? std::nullopt : *friends);
    };
    auto answered = [=, this](const SocialSdk::Answer& answer) {
        std::string text = FacebookSdkHelper::checkFacebookResultStatus(answer) ? answer.text : "";
        Workers::run([=] { return friendsIn(text, part); }, {this, arrived});
    };
    FacebookSdkHelper::callFacebookApi(SocialSdk::Method::Get,
                                       part == InvitableFriends ? "me/invitable_friends" : "me/friends",
                                       {this, answered}, {{"fields", userProfileFields}});
}

void FacebookClientManager::onFbFriendsLoaded(FriendsType part, const std::optional<SocialUsers>& friends) {
    if (!friends) return onFriendsLoadingFailed(*std::exchange(loadingType_, {}), "the network doesn't tell");
    keepFriends(*friends, part);
    loadNextList();
}

void FacebookClientManager::loadUserInfo(const std::vector<std::string>& uids,
                                         Action<UserActionResults> done) {
    struct Asked {
        UserActionResults results;
        size_t open;
    };
    auto asked = std::make_shared<Asked>(Asked{UserActionResults(uids.size()), uids.size()});
    for (size_t i = 0; i < uids.size(); ++i) {
        auto& [user, isKnown] = asked->results[i];
        auto known = usersCache_.find(uids[i]);
        isKnown = known != usersCache_.end();
        user = isKnown ? known->second : createSocialUser(uids[i]);
    }
    for (size_t i = 0; i < uids.size(); ++i) {
        auto answered = [=, this](const JSONNode& answer) {
            auto& [user, isKnown] = asked->results[i];
            if (!isKnown) {
                isKnown = std::static_pointer_cast<FacebookUser>(user)->parse(answer);
                if (isKnown) user = usersCache_.try_emplace(uids[i], user).first->second;
            }
            if (!--asked->open) done(asked->results);
        };
        if (asked->results[i].result)
            Workers::post({this, [answered] { answered(nullptr); }});
        else
            FacebookSdkHelper::getFacebookApiData(uids[i], {this, answered}, {{"fields", userProfileFields}});
    }
}

void FacebookClientManager::postFacebookGraphNode(std::shared_ptr<FacebookGraphNode> node,
                                                  Action<std::string> postEvent,
                                                  const Parameters& parameters) {
    auto mayPublish = [] {
        auto session = Sdk::social().session();
        return session && std::ranges::count(session->permissions, publishPermission);
    };
    if (mayPublish()) return post(node, postEvent, parameters);
    Sdk::social().logIn(
        {publishPermission},
        {this, [=, this] { mayPublish() ? post(node, postEvent, parameters) : postEvent(""); }});
}

// The node lives until its answer has come.
void FacebookClientManager::post(const std::shared_ptr<FacebookGraphNode>& node,
                                 const Action<std::string>& postEvent, const Parameters& parameters) {
    node->postActionCompleted.add([node, postEvent](const JSONNode& answer) {
        node->postActionCompleted.clear();
        postEvent(answer == nullptr ? "" : node->objectId());
    });
    node->post(parameters);
}

// Only those whom the network names have got it.
void FacebookClientManager::invite(const SocialUsers& friends, const std::string& text,
                                   Action<UserActionResults> done) {
    if (friends.empty() || text.empty()) return done(sameResult(friends, false));
    RequestModel model{.message = text};
    for (auto& one : friends) model.to.push_back(one->id());
    auto request = std::make_shared<FacebookInviteRequest>(model);
    postFacebookGraphNode(request, {this, [=](const std::string& id) {
                                        UserActionResults results = sameResult(friends, false);
                                        for (auto& [user, hasGot] : results)
                                            hasGot =
                                                !id.empty() &&
                                                std::ranges::count(request->requestTargets, user->id(),
                                                                   [](auto& target) { return target->id(); });
                                        done(results);
                                    }});
}

void FacebookClientManager::inviteFriends(const SocialUsers& friends, const std::string& text) {
    invite(friends, text,
           {this, [this](const UserActionResults& results) { friendsInviteComplete().raise(results); }});
}

void FacebookClientManager::sendNotification(const SocialUsers& friends, const std::string& text) {
    invite(friends, text,
           {this, [this](const UserActionResults& results) { notificationSent().raise(results); }});
}

void FacebookClientManager::postCustomStories(const std::string& actionType,
                                              const Parameters& objectParameters) {
    if (!isInitComplete()) return postToUserPageFinished().raise(false);
    postFacebookGraphNode(
        std::make_shared<FacebookCustomStories>(appInfo_->appNamespace, actionType),
        {this, [this](const std::string& id) { postToUserPageFinished().raise(!id.empty()); }},
        objectParameters);
}

void FacebookClientManager::sendAppRequest(const RequestModel& requestModel,
                                           const Parameters& objectParameters) {
    if (isInitComplete())
        postFacebookGraphNode(std::make_shared<AppRequest>(requestModel), {}, objectParameters);
}

void FacebookClientManager::createRequestList(const JSONNode& dataSource) {
    auto request = std::make_shared<FacebookAppRequestObject>();
    if (!request->parse(dataSource)) return;
    request->deleteActionCompleted.add({this, [this, key = request.get()](bool isGone) {
                                            if (isGone)
                                                std::erase_if(activeRequests_,
                                                              [&](auto& one) { return one.get() == key; });
                                        }});
    activeRequests_.push_back(request);
}

void FacebookClientManager::clearClientData() {
    if (user()) user()->updateUserData("");
    if (appInfo_) appInfo_->get();
    activeRequests_.clear();
}

}
