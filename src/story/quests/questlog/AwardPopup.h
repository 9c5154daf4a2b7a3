// Shows a reward, and gives it to the player when it closes. It is told the name of a product, or, by older content, a sum
// of gold.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/assets/Sprite.h"
#include "engine/scene/SceneNode.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AwardPopup : public VexelUIPopup {
public:
    struct ResourceView {
        std::string resource;
        Ref<Sprite> icon;
        static void describe(Describe<ResourceView>&);
    };
    Ref<SceneNode> item; // copied for each thing: has an "Icon" and an "Amount"
    std::vector<ResourceView> factoryMap;

    void objectiveInit(const PopupArguments& arguments) override;

    static void describe(Describe<AwardPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;

private:
    static std::shared_ptr<ProductModel> tryCreateLegacyProduct(const Value& value);
    void showItem(const UDModification& change) const;
    void applyReward() const;

    std::shared_ptr<ProductModel> rewardProduct_;
};

// What quests and sequences call it.
class RewardPopup : public AwardPopup {
public:
    static void describe(Describe<RewardPopup>&);
};

}
