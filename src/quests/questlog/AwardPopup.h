// What quests and days bring. Older content names a sum of gold in place of a product.
#pragma once

#include "presentation/rewards/RewardPopupView.h"

namespace game {

class AwardPopup : public RewardPopupView {
public:
    std::vector<Ref<SceneNode>> rewardsLabels; // that with the product's name is seen

    void objectiveInit(const PopupArguments& arguments) override;

    static void describe(Describe<AwardPopup>&);

protected:
    std::shared_ptr<ProductModel> productOf(const Value& value) const override;

private:
    static std::shared_ptr<ProductModel> tryCreateLegacyProduct(const Value& value);
};

}
