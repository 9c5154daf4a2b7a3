// Shows a reward, and gives it to the player when it closes. It is told a product or its name, or, by older content, a sum of
// gold; then, if it is given only once, its claim or the id of that.
#pragma once

#include "goods/claims/Claims.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AwardPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factoryMap;    // shows what the product holds
    std::vector<Ref<SceneNode>> rewardsLabels; // that with the product's name is seen

    void objectiveInit(const PopupArguments& arguments) override;

    static void describe(Describe<AwardPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;

private:
    static std::shared_ptr<ProductModel> tryCreateLegacyProduct(const Value& value);
    std::shared_ptr<ProductModel> rewardProduct_;
    Claim claim_;
    int64_t openTime_ = 0;
};

}
