// A parcel in the row, with what is in it. Of what comes later only a corner looks out.
#pragma once

#include "engine/ui/Label.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/bonuses/BonusModel.h"

namespace game {

class DailyBonusRewardView : public Scriptlet {
public:
    enum class State { Default, Current, Received };

    Ref<ResourceViewFactoryMap> gifts;
    Ref<SceneNode> number;       // on the parcel: where the amount stands
    Ref<SceneNode> paw;          // in place of an amount
    Ref<SceneNode> received;     // lies over a taken one
    Ref<SceneNode> rays;         // behind today's
    Ref<Label> day;              // when it comes
    std::string rewardPopupPath; // a BonusPopup that gives it, in place of this view; empty: none

    void initRewardView(const ProductModel& product, State state, float size);
    void receiveReward(const std::shared_ptr<BonusModel>& model); // it is paid, and flies

    static void describe(Describe<DailyBonusRewardView>&);

private:
    void openRewardPopup(const std::shared_ptr<BonusModel>& model) const;

    std::shared_ptr<ProductModel> product_;
};

}
