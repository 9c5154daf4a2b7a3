// An event with rewards at marks of its way: 3, 6 and 10 levels. All that were reached are paid one after another, each
// once. The last mark ends the run.
#pragma once

#include "goods/claims/Claims.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

namespace game {

class SinglePlayerEventWithSubTargets : public RuxaBaseSinglePlayerEvent {
public:
    std::vector<RewardSettings> subRewards; // by their marks, the lowest first

    int maxProgress() const override { return subRewards.empty() ? 0 : subRewards.back().levelProgress; }
    int lastRewardedLevel() const { return getIntUserDataValue(lastRewardedKey, -1); }
    const RewardSettings* dueReward()
        const; // the first that was reached and not paid; null: none, or it can't be paid now
    bool needToReward() const { return dueReward(); }
    virtual bool isRewardOnIsland() const { return needToReward(); } // one waits there for the player
    // The one that is due, its mark with it. False: there is none.
    bool receiveCurrentReward();
    // Likewise, and holds it up over the whole screen: a PopupRewardObject.
    void showCurrentReward(const Ref<SceneNode>& blueprint, Action<> onHidden);

    virtual UDModifications whatItGave() const; // in this run

    bool isReadyToActivate() const override;
    bool deactivate() override;
    std::vector<std::string> whyIsNotReadyLog() const override; // also for a product that is missing
    void showProgress(Action<> done) override;
    void debugSetProgress(int progress) override;
    static void describe(Describe<SinglePlayerEventWithSubTargets>&);

protected:
    static constexpr const char* lastRewardedKey = SharedRun::paidKey;

    const RewardSettings* nextReward() const; // as dueReward(), also without its product
    bool startNewEvent() override;
    std::vector<std::string> runPrefs() const override;
    void onReallyActivated() override;
    void payWhatIsDue(Action<> done) override;
    bool isAnythingDue() const override { return nextReward(); }
    void payUnseen() override;
    virtual void onAllWon() { onTimeout(); } // the last reward was received
    // Shows the reward that is due, and has it received. Without such a window it is paid all the same.
    virtual void openRewardPopup(Action<> onClosed);
    virtual void doNonRewardAction(Action<> done) { done(); } // nothing is due
};

}
