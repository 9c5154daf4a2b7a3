// Shows the goods of a product, and gives them to the player when it closes. It is told the product or its name; then, if
// they are given only once, their claim or the id of that; then, what they are for:
//
//   popup->objectiveInit({Value(prize), Value(Claim{.id = "race.14"}), Value(std::string("Place 2"))});
#pragma once

#include "core/i18n/UILocalize.h"
#include "goods/claims/Claims.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class RewardPopupView : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factory; // shows what the product holds
    Ref<UILocalize> title;               // may be absent

    void objectiveInit(const PopupArguments& arguments) override;
    void makeProductView(const std::shared_ptr<ProductModel>& product);

    static void describe(Describe<RewardPopupView>&);

protected:
    virtual std::shared_ptr<ProductModel> productOf(const Value& value) const; // none: nothing is shown
    void onHide(PopupState previous, bool isSilent) override;

private:
    std::shared_ptr<ProductModel> product_;
    Claim claim_;
    int64_t openTime_ = 0;
};

}
