// Leads the sky race: who flies, how high, and who arrives first. Animals rise by their own time, also while the game is
// closed. As soon as the player is one level from the clouds they wait, as long as the game runs.
//
// Everything of it is stored, so that a restart finds the race as it was. D::i finds it.
#pragma once

#include "data/prefs/PersistentJsonData.h"
#include "goods/claims/Claims.h"
#include "level/Events.h"
#include "live/events/skyrace/SkyRaceEvent.h"
#include "live/events/skyrace/SkyRaceOpponentsProfiles.h"
#include "live/events/skyrace/SkyRaceRewardsController.h"
#include "live/events/skyrace/SkyRaceTimerBot.h"

namespace game {

class SkyRaceController : public Scriptlet {
public:
    using Player = std::shared_ptr<SkyRacePlayerData>;
    using Players = std::vector<Player>;

    static constexpr int placesWithReward = 3;

    Ref<SkyRaceEvent> raceEvent;
    Ref<SkyRaceRewardsController> rewardsController;
    Ref<SkyRaceOpponentsProfiles> profiles;
    int maxEventLvlsProgress = 15;                    // won levels to the clouds
    int maxUsersCount = 5;                            // with the player
    std::vector<int> opponentsScoreApplyingIntervals; // seconds for a point, by animal
    // The last animal hurries, until it is so many points from the clouds.
    int preFinishBotLvlsTreshold = 3;

    static std::vector<std::string> prefs(); // in which a race is stored
    bool checkContent();                     // false: the race can't be flown, and the log says why

    // With a network only.
    void grantEventAccess();
    void join();
    void applyUserProgress(); // a level is won
    void setUserProgress(int progress);
    void debugLetFly(std::chrono::seconds time); // as if the animals had begun earlier

    const Players& curPlayersData() const { return players_; }             // the animals, then the player
    Players sortedCurPlayersData() const { return sortPlayers(players_); } // by their places
    const Player& curUserData() const { return user_; }                    // null: he doesn't take part
    int botPauseLvlsProgress() const { return maxEventLvlsProgress - 1; }
    int botPrefinishThreshold() const { return maxEventLvlsProgress - preFinishBotLvlsTreshold; }
    PersistentJsonData& animData() { return *animData_; } // "lastLevels": the scores that were seen last

    std::shared_ptr<ProductModel> dueReward() const; // null: he isn't among the first three, or has it
    Claim rewardClaim() const;
    void onRewardActionFinished(); // the chest is paid
    bool isChestOpened() const { return isChestOpened_; }

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<SkyRaceController>&);

private:
    struct Winner {
        std::string playerName;
        int playerPlace = -1;
    };
    using Bot = std::unique_ptr<SkyRaceTimerBot>;

    static constexpr const char *opponentsKey = "skyRaceOpponentsProgress",
                                *winnersKey = "skyRaceWinnersPlaices", *gotRewardKey = "skyRaceUserGotReward",
                                *gotRewardSuffix = "UserGotReward"; // of that

    void init();
    void setUpRace();
    void readWinners();
    std::vector<DateTime> startTimes() const;
    void addBot(int index, DateTime startTime, const std::string& name, const std::string& avatar);
    void onWon(const LevelWon&) { applyUserProgress(); }
    void onBotScoreAdded(SkyRaceTimerBot* bot);
    void trySaveWinner(const SkyRacePlayerData& racer);
    bool isWinner(const std::string& name) const;
    void checkBotsWinners();
    Steplet waitForConnection();
    void updatePlayersData() { sortPlayers(players_); }
    Players sortPlayers(const Players& players) const; // and gives them their places
    void forgetRace();
    void writeStartTimes(const std::vector<DateTime>& times) const;
    void onDeactivated(Ref<BaseSinglePlayerEvent>);

    Players players_;
    Player user_;
    std::vector<Bot> bots_;
    std::vector<Winner> winners_; // in the order of their arrival
    std::unique_ptr<PersistentJsonData> animData_;
    bool isChestOpened_ = false;
};

}
