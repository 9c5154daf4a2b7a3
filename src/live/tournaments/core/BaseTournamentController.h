// One kind of tournament: some days in which twenty people compete for the points of levels that they win anyway. The game
// server makes the groups, counts, and moves people between leagues; docs/server.md has its calls.
//
//     Standby > Introduction > Qualifying: alone, to a first target > Main: in a group > Counting > Rewarding: the place
//          > LeagueUpdate > Completed
//
// The TournamentsManager runs it with the server's id of a tournament. Its node is active while the player sees it. The
// state follows the player to other devices; all else is asked for again at each start.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "core/util/DateTime.h"
#include "engine/scene/SceneNode.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "live/tournaments/core/Tournament.h"
#include "live/tournaments/core/TournamentScores.h"
#include "live/tournaments/core/TournamentTeamStatController.h"
#include "live/tournaments/core/TournamentWindows.h"

namespace game {

class BaseTournamentController : public Scriptlet {
public:
    enum class States {
        Introduction,
        Qualifying,
        Main,
        Counting,
        Rewarding,
        LeagueUpdate,
        Completed,
        Standby
    };

    static constexpr int requiredTimeTillEndInMinutes = 480; // to get in
    static constexpr const char* dateTimeFormat = "yyyy-MM-dd'T'HH:mm:ss.fff'Z'";

    std::string eventId;          // the server's name of this kind
    std::string tournamentPrefix; // before what is stored of this kind
    std::vector<std::string> assetBundleNameList{"tournament.hd", "tournamentlocation"};
    std::string nameOfTournament; // a key of the texts
    int durationOfCountingInMinutes = 15;

    Event<int> playersScoresChanged;
    Event<States> currentStateChanged;
    Event<> tournamentInited, somethingChanged, reLogin;
    static inline Event<std::string> leagueChanged;

    // For the manager.
    virtual void init();
    // First those that the player is in, also when the server doesn't list them any more, then the one that it names. What
    // can't be seen now makes room for the next one, and has its turn again when the manager asks again.
    void runOneOf(const std::string& named);
    virtual void run(const std::string& tournamentId);
    virtual void stopTournament() { resetTournament(); }

    const std::string& id() const { return id_; } // of the running tournament; empty: none runs
    bool isTournamentActive() const { return node()->isActive(); }
    virtual bool inited() const { return isInited_; }
    States currentState() const;
    // The same while a new log-in asks for all of it anew, for what the levels bring.
    States storedState() const;
    virtual void setCurrentState(States state);
    virtual void nextState(); // the player has seen a stage
    bool is(States state) const { return currentState() == state; }
    bool isTournamentInProgress() const { return is(States::Qualifying) || is(States::Main); }
    bool isInGroup() const { return stage_ >= 1; }

    int stage() const { return stage_; } // 1: in a group; -1: not known yet
    DateTime endOfTournament() const { return endOfTournament_; }
    DateTime endOfQualifying() const;
    DateTime endOfCounting() const;
    bool signUpForTournamentIsPossible() const;
    const std::shared_ptr<NotScriptletTimer>& timer() const { return timer_; }
    // In which it is played, the one before, and the one that the last counted tournament led to.
    const std::string& myLeague() const { return myLeague_; }
    const std::string& prevLeague() const { return prevLeague_; }
    const std::string& newLeague() const { return newLeague_; }

    const Tournament& settings() const { return settings_; }
    const TournamentTeamStatController& teamStat() const { return teamStat_; }
    int myPlace() const { return teamStat_.myPlace(); }

    // Won, and not yet taken by the server.
    int playersScores() const;
    void addPlayersScores(int scores);
    int commandScores() const { return teamStat_.teamScores() + playersScores(); }
    void sendScoresOnServer();
    virtual int targetScores() const { return 0; }
    virtual int getMyScoresInMain(int) const { return 0; }

    bool isServerSilent() const { return isServerSilent_; } // the last call has failed
    void getTournamentInfo();                               // asks for the league, then for the tournament
    virtual void signUpForTournament();

    // For the island. In memory only.
    bool showLeaderboard = false;        // the player's place has risen: the board opens by itself
    int scoresToShowInLobbyIconAnim = 0; // won in levels, and not yet counted in there
    int myPrevPlace = 0;                 // when the last level began

    const Ref<TournamentWindows>& windows() const { return windows_; }
    // Those that depend on the state.
    virtual void openIntroduction(Action<> done);
    virtual void openRewardPopup(Action<> opened, Action<> closed) {
        windows_->openTournamentPopup(windows_->rewardPopup, std::move(opened), std::move(closed));
    }
    void openLeaderboardPopup(Action<> opened = {}, Action<> closed = {});
    virtual bool hasBoardReward() const { return is(States::Rewarding); }
    virtual void openTargetInfoPopup() { windows_->openTournamentPopup(windows_->targetInfoPopup); }

    virtual std::shared_ptr<ProductModel> getRewardProduct() const; // that is due now, or null
    // Pays it once, and goes on. What shows it flies to where it is counted.
    bool getCurrentReward(FlyingRewardAnimation::Targets pictures = {});
    bool checkReward() const;
    int battlePassReward() const { return settings_.getBattlePassAward(myPlace()); }

    std::string progressText() const;
    float getProgressInPercent() const;

    void debugSetLeague(const std::string& league);
    void debugChangeScore(int scores);
    virtual void debugChangeState(States state);

    void onEnable() override;
    void onDestroy() override;
    static void describe(Describe<BaseTournamentController>&);

protected:
    bool conditionsForStartAreMet() const;
    virtual bool startTournament(); // false: this player can't see it yet
    virtual void resetTournament();
    virtual void updateSubTargets(const JSONNode&) {}
    virtual void updateTournamentInfo(const JSONNode& data);
    virtual void onSigningUpSuccess(const JSONNode& data) { updateTournamentInfo(data); }
    virtual void onSceneLoaded();
    virtual void checkLeaderboardProgress();
    virtual bool firstScoresCount() const { return true; } // for the group, those of getting in
    void joinIfReady();                                    // a group
    virtual bool isReadyToJoin() const;
    void followClock();
    virtual std::string rewardClaim() const; // names what getRewardProduct() is given for
    virtual std::string boardNews() const { return "place " + id_; } // why it opens by itself

    // Of the running tournament, on the server. Without one nothing is read or written.
    int getIntPref(const std::string& key, int fallback) const;
    void savePref(const std::string& key, int value);
    std::string prefix() const { return "tournament_prefix_" + id_; }

private:
    std::shared_ptr<TournamentsServerApi> server() const;
    ServerApiCallbacks answering(void (BaseTournamentController::*handler)(const JSONNode&));
    bool isCollectingAlone() const; // points that are forgotten later
    void runNext();
    std::vector<std::string> unfinished() const; // those that the player is in, the oldest first
    void note(bool isUnfinished);
    void getTournamentSettings(bool withSettings);
    void onLeagueUpdate(const JSONNode& data);
    void onGetTournamentInfoSuccess(const JSONNode& data);
    bool isMissed() const;
    bool isTooEarly() const;
    bool isRewardKnown() const;
    void remindOfNext(std::optional<DateTime> begin) const;
    void replaceValues(const JSONNode& data);
    void readSettings(const JSONNode& data);
    void onFailedRequest(const ServerApiError& error);
    void onLoginSuccess(const JSONNode&);
    void onFailedSignUp(const ServerApiError& error);
    void onTimer(ITimer*);
    void onClockCorrected();
    bool existDownloadedBundles() const;
    template<class T> void tell(T event) const;

    Ref<TournamentWindows> windows_;
    std::string id_, debugId_, myLeague_, prevLeague_, newLeague_;
    std::string named_;            // by the server
    std::set<std::string> hidden_; // that can't be seen now
    bool isInited_ = false, isCounted_ = false, isServerSilent_ = false;
    bool isStateChosen_ = false; // by a tool
    int stage_ = -1, levelShowFrom_ = 0, levelsTillEnd_ = 0;
    std::string questShowFrom_;
    DateTime endOfTournament_;
    Tournament settings_;
    TournamentTeamStatController teamStat_;
    std::shared_ptr<TournamentScores> scores_;
    std::shared_ptr<NotScriptletTimer> timer_ = NotScriptletTimer::create();
};

}
