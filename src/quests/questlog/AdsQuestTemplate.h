// The last row of the tasks: a film, for a little gold. It is less while another one was seen lately.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/ui/Label.h"
#include "goods/adverts/RewardedAdButton.h"

namespace game {

class AdsQuestTemplate : public AdvertisementWatchCompleteAction {
public:
    std::string firstVideoReward, nonFirstVideoReward; // products
    Ref<Label> amount;
    Ref<SceneNode> coin; // that flies

    Event<> rowChanged; // it has come, or gone

    Action<> payment() override;
    void onWatchSuccessfullyComplete() override;

    void onStart() override;
    static void describe(Describe<AdsQuestTemplate>&);

private:
    std::shared_ptr<ProductModel> product() const;
    void show();
};

}
