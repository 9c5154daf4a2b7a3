// A panel over the race's window with what was in the chest. When it closes it is the player's, and flies.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "goods/products/InAppCurrencyProductController.h"

namespace game {

class SkyRaceFakeRewardPopup : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> placesDescriptions; // by place
    Ref<Button> popupCloseButton;
    Ref<InAppCurrencyProductController> productController;
    Ref<SceneNode> productViewRoot;
    std::vector<Ref<SceneNode>> pathPoints; // four of them replace the usual way

    Event<> closeButtonClickEvent;

    void setupFakePopup(std::shared_ptr<ProductModel> product, int place, Claim claim);

    static void describe(Describe<SkyRaceFakeRewardPopup>&);

private:
    void switchPlaceDescription(int place);
    void onCloseButtonClick();
    void receiveRewardByAnimatedPurchase();

    std::shared_ptr<ProductModel> product_;
    Claim claim_;
};

}
