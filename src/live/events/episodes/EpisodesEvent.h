// A feast: its pack of levels is cut into episodes, such as boots with three lamps each. The levels of an episode are won in a
// row: each lights a lamp, a loss puts them out. A full episode gives its gift, and the next one may have to be waited for.
// Once all are full the last picture stays until the feast's time is up.
//
// Base of the feasts, which only say when an episode opens, and how long it can be played.
#pragma once

#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

namespace game {

class EpisodesEvent : public SinglePlayerEventWithLevelsPack {
public:
    std::vector<std::string> rewardsForEpisodes; // products

    // What its window has yet to show, and below it the number of the episode that came next.
    static constexpr int completedAnimation = 100, newAnimation = 200; // above the second: one was missed
    int specialAnimationValue() const { return specialAnimationValue_; }
    void resetSpecialAnimation();
    // Lamps, when it was last open.
    int shownProgress() const { return std::max(0, getIntUserDataValue(shownKey, 0)); }
    void setShownProgress(int value) { setIntUserDataValue(shownKey, value); }

    int episodesAmount() const { return int(rewardsForEpisodes.size()); }
    const std::vector<bool>& completedEpisodes() const { return completedEpisodes_; }
    bool isCoolDown() const { return isCoolDown_; } // the next episode isn't open yet
    std::shared_ptr<LvlModel> levelToPlay() const override {
        return isCoolDown_ ? nullptr : SinglePlayerEventWithLevelsPack::levelToPlay();
    }
    bool canBeWon(const LvlModel& own) const override; // it is of the present episode
    // To the end of the wait, or of an episode that can be missed; it stands when there is no such end.
    const std::shared_ptr<NotScriptletTimer>& episodeTimer() const { return episodeTimer_; }
    std::shared_ptr<ProductModel> currentReward() const { return rewardOf(currentEpisodeIndex()); }
    std::shared_ptr<ProductModel> rewardOf(int episode) const; // null beyond the last

    bool isEpisodeWon() const; // and its gift is due
    // Gives the gift, and goes on to the next episode, as one change. The gift; null when none was given.
    std::shared_ptr<ProductModel> completeEpisode();

    // In its levels. From the first move on what is lit is at stake: the stored progress is 0 until the level is won.
    int tempProgress = 0;
    void onFirstMove();
    void onLevelWon();
    void onLevelLost();
    bool comesFromOwnLevel = false; // its window opens by itself then
    bool haveLightsGoneOut = false; // and the player has seen it

    int doneInRun() const override { return int(std::ranges::count(completedEpisodes_, true)); }
    int allInRun() const override { return episodesAmount(); }
    UDModifications whatItGave() const override;
    bool losesWithLevel() const override { return true; }
    std::string getPreLosePopupName() const override { return tempProgress > 0 ? preLosePopupName : ""; }
    int atStake() const override { return tempProgress; }

    void init() override;
    bool isReadyToActivate() const override;
    void followClock() override;
    void onSceneChanged() override;
    bool deactivate() override;
    void showProgress(Action<> done) override;
    void debugSetProgress(int progress) override; // levels of all episodes
    static void describe(Describe<EpisodesEvent>&);

protected:
    // When an episode opens whose forerunner is full now.
    virtual DateTime openingOf(int episode) const = 0;
    virtual std::optional<DateTime> endOf(DateTime opened) const = 0; // none: it can't be missed
    DateTime eventStartDateTime() const { return eventStartDateTime_; }

    bool startNewEvent() override;
    bool loadEventProgress() override;
    JSONNode writeProgress() const override;
    std::vector<std::string> runPrefs() const override;
    void onReallyActivated() override;
    void payWhatIsDue(Action<> done) override;
    bool isAnythingDue() const override { return isEpisodeWon(); }
    void payUnseen() override { completeEpisode(); }
    void onAllWon() override {} // the last picture stays

private:
    static constexpr const char* shownKey = "ShownLamps";

    void proceedToNewEpisode(bool isCompleted);
    void begin(int episode, DateTime opening);
    void updateEpisode();
    void startTimer();
    void planReminder() const; // of the next opening
    void onTimer(ITimer*);

    DateTime eventStartDateTime_;
    std::optional<DateTime> episodeEnd_; // of the wait, or of the episode
    int episodeLength_ = 0;              // seconds until then, when it began
    std::vector<bool> completedEpisodes_;
    int specialAnimationValue_ = 0;
    bool isCoolDown_ = false;
    std::shared_ptr<NotScriptletTimer> episodeTimer_;
};

}
