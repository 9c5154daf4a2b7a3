// The Captain's list: some things to do, one after the other, each with a reward. What is on it stays as it was when the run
// began, whatever the game's parameters say later.
//
//   "cascade": {"settings": [{"el": [{"redBlock": 40}], "p": "cascade_1"}, {"lvl": 2, "p": "cascade_2"}, …],
//               "duration": 86400}                 seconds; without it the list stays as long as the calendar says
#pragma once

#include "live/events/cascade/TargetSettings.h"
#include "live/events/framework/SinglePlayerEventWithSubTargets.h"

namespace game {

class CascadeSinglePlayerEvent : public SinglePlayerEventWithSubTargets {
public:
    static constexpr const char* stampedKey = "Stamped"; // so many things the player has seen done

    std::string eventNameOnPopups, eventLocalizationKeyOnPopups; // its title: as it is, or the key of a text
    bool oneTime = false;                                        // it comes once in a player's life
    std::string baseOneTimeEventName;                            // which has to be over before; may be empty
    std::string cascadeTutorPopup;                               // explains the list, once in a run

    Event<Ref<CascadeSinglePlayerEvent>> onRewardRecieved;
    Event<> stageProgressChanged;
    int newScores = 0;                      // since the last reward
    std::map<std::string, int> levelBursts; // in the present level, by the views of the blocks

    // levelsProgress() says how many things are done.
    const std::vector<TargetSettings>& targetSettings() const { return targetSettings_; }
    const TargetSettings* targets(int stage = -1) const; // -1: the one to do now. Null: there is none
    std::string stageTargets() const;
    int stageProgress() const; // of the one to do now
    void setStageProgress(int progress);
    bool stageCompleted() const;
    void nextStage();
    std::shared_ptr<ProductModel> finalReward() const;
    static constexpr int scoresOnLevel() { return 0; }

    // What a level has brought: bursts by the views of the blocks.
    void collectLevel(const std::map<std::string, int>& bursts);
    void loseLevel();

    // The rewards of the things after `start` up to `end` as one.
    std::shared_ptr<ProductModel> makeFakeProduct(int start, int end) const;

    bool isReadyToActivate() const override;
    std::vector<std::string> whyIsNotReadyLog() const override;
    // A full list shows itself at once: the next one waits for its place.
    LobbyTurn summaryTurn() const override {
        return levelsProgress() < maxProgress() ? LobbyTurn::Over : LobbyTurn::Earned;
    }
    void showProgressExternal() override;
    bool deactivate() override;
    void debugSetProgress(int progress) override;
    static void describe(Describe<CascadeSinglePlayerEvent>&);

protected:
    bool startNewEvent() override;
    bool loadEventProgress() override;
    std::vector<std::string> runPrefs() const override;
    SharedRun::Amounts amounts(int levelsProgress) const override;
    int ownDuration() const override;
    bool hasStart() const override { return !mainPopupName.empty(); }
    void showStart(Action<> done) override;
    void payWhatIsDue(Action<> done) override;
    void payUnseen() override;
    void openRewardPopup(Action<> onClosed) override;

private:
    static constexpr const char *countKey = "count", *completedKey = "completed",
                                *doNotActivateUntilKey = "dnau", *tutorKey = "CascadeTutor",
                                *intervalEndKey = "intervalEndDateTime";

    static std::vector<TargetSettings> readSettings(const JSONNode& settings);
    static std::string countOf(int stage);
    bool takeSettings();
    // All that was done since the last reward is one.
    std::pair<std::shared_ptr<ProductModel>, Claim> dueRewards() const;
    void onRewardsReceived();

    std::vector<TargetSettings> targetSettings_;
    mutable bool isBroken_ = false; // and the log says so
};

}
