#pragma once

#include "live/bonuses/BonusPopup.h"
#include "live/bonuses/DailyBonusModel.h"
#include "live/bonuses/DailyBonusRewardView.h"

namespace game {

// The parcels in their row. Panda stands beside them, when the story has her on the island.
class DailyBonusPopup : public BonusPopup {
public:
    Ref<DailyBonusRewardView> parcel; // copied for each day
    Ref<SceneNode> parcels;           // where they lie
    Ref<SceneNode> panel, panda, take;

    void init(std::shared_ptr<BonusModel> model) override;
    void onClaimClicked();
    static void describe(Describe<DailyBonusPopup>&);

private:
    Steplet closeSoon();

    std::shared_ptr<DailyBonusModel> model_;
    Ref<DailyBonusRewardView> todays_;
};

}
