/*
 * Keeps the friends who play this game and what the server last told about them. A log-in or
 * init() empties the caches and takes the friends; once their list is there, loadUsersResults()
 * asks for their progress, and the answer is parsed, cached and raised as an event. Top lists go
 * the same way, but are asked for by level and limit. The friends must be loaded before either
 * request, since their ids go into it and the answers are matched against them. A counter raised
 * with each clearing lets answers for an earlier player be dropped.
 */
#include "social/friends/UserProgressController.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "net/IPlayerProgressProviderServerApi.h"

namespace game {

DESCRIBE(UserProgressController) { d.base<Scriptlet>().implements<IStartService>(); }

void UserProgressController::make() {
    init();
    subscribe<LevelWon>({this, &UserProgressController::onLevelWon});
    if (auto session = serverApi<IAuthorizationServerApi>())
        session->loginSuccessCompletedEvent().add({this, [this](const JSONNode& answer) {
                                                       if (answer.count()) init(); // else it was open before
                                                   }});
}

void UserProgressController::init() {
    serverApi_ = serverApi<IPlayerProgressProviderServerApi>();
    // init() runs again after a log-in, so the handlers are moved only when the service is another
    // one. Adding them to the same service each time would have them called more than once for one
    // event.
    if (auto social = D::i<ISocialNetworkService>(); social != social_) {
        if (social_) social_->friendsListLoaded().remove({this, &UserProgressController::onFriendsLoaded});
        if (social_) social_->logoutCompleted().remove({this, &UserProgressController::onLogout});
        social_ = social;
        if (social_) social_->friendsListLoaded().add({this, &UserProgressController::onFriendsLoaded});
        if (social_) social_->logoutCompleted().add({this, &UserProgressController::onLogout});
    }
    clearCaches();
    takeFriends();
}

void UserProgressController::clearCaches() {
    // Requests that are still under way hold the old number, so their answers count as late and
    // can't fill the caches again.
    ++player_;
    cachedUserResults_.reset();
    cachedUserTops_.clear();
    friends_.clear();
    userMap_.clear();
    // The loading flags must fall here too: a late answer returns before it would reset them, and
    // no further request could start.
    friendsLoaded_ = userResultsLoading_ = usersTopLoading_ = false;
}

// If the list isn't there yet, onFriendsLoaded() tells.
void UserProgressController::takeFriends() {
    auto friends =
        social_ && social_->isLogIn() ? social_->getCachedFriends(FriendsType::InAppFriends) : std::nullopt;
    if (friends) onFriendsLoaded(friends, FriendsType::InAppFriends);
}

void UserProgressController::onFriendsLoaded(const std::optional<SocialUsers>& friends, FriendsType type) {
    if (!friends || type != FriendsType::InAppFriends) return;
    friends_.clear();
    userMap_.clear();
    // Null entries and ids seen before are left out, so ids() never holds the same friend twice.
    // The order of the list is kept.
    for (auto& one : *friends)
        if (one && userMap_.try_emplace(one->id(), one).second) friends_.push_back(one);
    friendsLoaded_ = true;
    loadUsersResults();
}

void UserProgressController::onLogout(bool isLoggedOut, const std::string&) {
    if (!isLoggedOut) return;
    clearCaches();
    // Comes after the clearing, so a listener that looks into the cache finds nothing there. The
    // rope of friends hides itself this way.
    userResultsLoaded.raise(false, {});
}

std::vector<std::string> UserProgressController::ids() const {
    std::vector<std::string> ids;
    for (auto& one : friends_) ids.push_back(one->id());
    return ids;
}

void UserProgressController::loadUsersResults() {
    // One request at a time: who asks during another gets a failure at once, and the answer to the
    // first one still raises the event later.
    if (userResultsLoading_ || !friendsLoaded_ || !serverApi_) return userResultsLoaded.raise(false, {});
    userResultsLoading_ = true;
    // The number is copied as it is now. With player_ at 3, a log-out makes it 4, and the answer
    // to this request is then ignored.
    auto isLate = [this, player = player_] { return player != player_; };
    serverApi_->loadPlayerProgress(
        ids(),
        {.success = {this, [=, this](const JSONNode& answer) { isLate() ? void() : onResults(answer); }},
         .fail = {this, [=, this](const ServerApiError&) {
                      // A late failure must not touch the flag, which may by now belong to a
                      // request for the next player. A failure in time leaves the cached results
                      // as they were.
                      if (isLate()) return;
                      userResultsLoading_ = false;
                      userResultsLoaded.raise(false, {});
                  }}});
}

// Who is no friend is dropped.
template<class Result>
std::vector<Result> UserProgressController::read(const JSONNode& answer, const char* what) const {
    std::vector<Result> results;
    int faults = 0;
    for (const JSONNode& record : answer.childs()) {
        // The try stands inside the loop, so a faulty record costs only itself and the others are
        // still read.
        try {
            Result result = Result::fromJSON(record);
            auto user = userMap_.find(result.uid);
            if (user == userMap_.end()) continue;
            result.user = user->second;
            results.push_back(std::move(result));
        } catch (const std::exception& fault) {
            // Only the first fault of an answer is logged, with at most 300 characters of the
            // record, so a long bad answer doesn't flood the log.
            if (!faults++)
                DebugConsole::log(std::string("Exception ") + fault.what() + " on parsing " + what +
                                  record.toString().substr(0, 300));
        }
    }
    return results;
}

void UserProgressController::onResults(const JSONNode& answer) {
    // Reset before the event is raised, so a listener may ask again from within its handler.
    userResultsLoading_ = false;
    cachedUserResults_ = read<UserResult>(answer, "");
    userResultsLoaded.raise(true, *cachedUserResults_);
}

void UserProgressController::loadUsersTop(const std::string& levelName, int limit) {
    // The flag is shared by all levels and limits: while one top is loading, a request for another
    // level is refused as well.
    if (usersTopLoading_ || !friendsLoaded_ || !serverApi_) return userTopsLoaded.raise(false, {});
    usersTopLoading_ = true;
    auto isLate = [this, player = player_] { return player != player_; };
    serverApi_->loadPlayerTopOnLevel(ids(), levelName, limit,
                                     {.success = {this,
                                                  [=, this](const JSONNode& answer) {
                                                      isLate() ? void() : onTop(levelName, limit, answer);
                                                  }},
                                      .fail = {this, [=, this](const ServerApiError&) {
                                                   if (isLate()) return;
                                                   usersTopLoading_ = false;
                                                   userTopsLoaded.raise(false, {});
                                               }}});
}

void UserProgressController::onTop(const std::string& levelName, int limit, const JSONNode& answer) {
    usersTopLoading_ = false;
    // A new answer replaces the one before for the same pair. The same level with limits 3 and 10
    // has two entries.
    auto& top = cachedUserTops_[{levelName, limit}] = read<UserLevelResult>(answer, "UserLevelResult from ");
    userTopsLoaded.raise(true, top);
}

std::optional<UserLevelResults> UserProgressController::getCachedUserTop(const std::string& levelName,
                                                                         int limit) const {
    auto known = cachedUserTops_.find({levelName, limit});
    // Returns a copy. Nothing means that no answer is cached, while an empty list means that the
    // answer named no friend.
    return known == cachedUserTops_.end() ? std::nullopt : std::optional(known->second);
}

}
