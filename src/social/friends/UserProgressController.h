// How far the friends are who play this game, as the game server tells it. A service of the whole program; it asks after each
// log-in, and whenever somebody wants to know.
//
//   progress->userResultsLoaded.add({this, &Page::onResults});
//   progress->loadUsersResults();                  answered by the event, also when it can't be done now
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "core/ports/IStartService.h"
#include "core/ports/ServerApiCallbacks.h"
#include "core/registry/Service.h"
#include "engine/scene/Scriptlet.h"
#include "level/Events.h"
#include "social/friends/UserResult.h"

namespace game {

class IPlayerProgressProviderServerApi;

class UserProgressController : public Scriptlet, public virtual IStartService {
public:
    Event<bool, UserResults> userResultsLoaded; // without success there are none
    Event<bool, UserLevelResults> userTopsLoaded;

    void init(); // begins anew, with the friends of whoever is logged in now
    void clearCaches();
    void loadUsersResults();
    void loadUsersTop(const std::string& levelName, int limit);

    const SocialUsers& friends() const { return friends_; } // who play this game
    const std::optional<UserResults>& cachedUserResults() const { return cachedUserResults_; }
    int lastScore() const { return lastScore_; } // the moves that were left in the level that was won last
    // Of the last answer for this level and limit.
    std::optional<UserLevelResults> getCachedUserTop(const std::string& levelName, int limit) const;

    void make() override;
    static void describe(Describe<UserProgressController>&);

private:
    void onFriendsLoaded(const std::optional<SocialUsers>& friends, FriendsType type);
    void onLogout(bool isLoggedOut, const std::string& message);
    void onLevelWon(const LevelWon& event) { lastScore_ = event.movesLeft.value_or(0); }
    void takeFriends();
    std::vector<std::string> ids() const;
    template<class Result> std::vector<Result> read(const JSONNode& answer, const char* what) const;
    void onResults(const JSONNode& answer);
    void onTop(const std::string& levelName, int limit, const JSONNode& answer);

    std::shared_ptr<IPlayerProgressProviderServerApi> serverApi_;
    Service<ISocialNetworkService> social_;
    bool friendsLoaded_ = false;
    SocialUsers friends_; // a list of its own
    std::map<std::string, SocialUserPtr> userMap_;
    std::optional<UserResults> cachedUserResults_;
    std::map<std::pair<std::string, int>, UserLevelResults> cachedUserTops_; // by level and limit
    bool userResultsLoading_ = false, usersTopLoading_ = false;
    int lastScore_ = 0;
    int player_ = 0; // counts those who were here; a late answer may be for the one before
};

}
