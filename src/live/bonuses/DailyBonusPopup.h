// The parcels in their row. Panda stands beside them, when the story has her on the island.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "live/bonuses/BonusPopup.h"
#include "live/bonuses/DailyBonusModel.h"
#include "live/bonuses/DailyBonusRewardView.h"
#include "ui/widgets/TimerView.h"

namespace game {

class DailyBonusPopup : public BonusPopup {
public:
    Ref<DailyBonusRewardView> parcel; // copied for each day
    Ref<SceneNode> parcels;           // where they lie
    Ref<SceneNode> panel, panda;
    Ref<SceneNode> activeButton, inactiveButton; // the second one while there is nothing to take
    Ref<Label> promise;                          // what comes tomorrow, once today's is taken
    std::vector<Ref<TimerView>> timerViews;      // the time until the next one

    void init(std::shared_ptr<BonusModel> model) override;
    void onClaimClicked();

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<DailyBonusPopup>&);

protected:
    void onPopupAppeared() override;

private:
    bool isTaken() const; // here, a moment ago
    void followOtherDevices();
    void showParcels();
    void startTimer();
    Steplet closeOnceRead();

    std::shared_ptr<DailyBonusModel> model_;
    int64_t lastTaken_ = 0; // when the parcel before was
    std::vector<Ref<DailyBonusRewardView>> rewardViews_;
    Ref<DailyBonusRewardView> todays_;
    std::shared_ptr<NotScriptletTimer> bonusTimer_;
};

}
