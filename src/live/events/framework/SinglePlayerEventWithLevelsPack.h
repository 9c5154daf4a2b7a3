// An event with levels of its own: the pack of levels in its bundle, in one episode or several. They cost lives and pay gold
// as others do, but no stars, and lead back to where the player came from. Without its pack an event ends.
#pragma once

#include "live/events/framework/SinglePlayerEventWithSubTargets.h"
#include "models/config/BundledLevelsPack.h"

namespace game {

class SinglePlayerEventWithLevelsPack : public SinglePlayerEventWithSubTargets {
public:
    PathAndBundleNamePair levels; // the pack; empty: that of the bundle which is named as the event is

    const Ref<BundledLevelsPack>& levelsPack() const { return levelsPack_; } // absent until it is unpacked
    int currentEpisodeIndex() const { return getIntUserDataValue(episodeKey, 0); }
    void setCurrentEpisodeIndex(int value) { setIntUserDataValue(episodeKey, value); }
    bool unfinishedLevelsExists() const;
    std::shared_ptr<LvlModel> currentLevel() const;         // the next to be won; null when there is none
    virtual std::shared_ptr<LvlModel> levelToPlay() const { // the same, if it can be played now
        return isFinished() ? nullptr : currentLevel();
    }
    void runNextLevel(); // opens the window with its goals
    virtual bool canBeWon(const LvlModel& /*own*/) const { return !isFinished(); } // and counts then

    int maxProgress() const override; // the levels of the current episode
    bool isTargetLevel(const LvlModel& level) const override;
    int levelsAhead() const override { return std::numeric_limits<int>::max(); } // it brings its own
    void init() override;
    bool deactivate() override;
    static void describe(Describe<SinglePlayerEventWithLevelsPack>&);

protected:
    static constexpr const char* episodeKey = "CurrentEpisodeIndex";

    bool startNewEvent() override;
    std::vector<std::string> runPrefs() const override;
    void prepare() override; // unpacks the levels

private:
    void onUnpacked(bool isSuccess);

    Ref<BundledLevelsPack> levelsPack_, unpacking_;
};

}
