// One of several things that a special offer sells, in the window of the offer. Once it is bought, something else is seen in place
// of its button.
#pragma once

#include "engine/ui/Label.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "goods/products/RealCurrencyProductController.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "shop/offers/OfferCard.h"
#include "shop/special/SpecialOfferModel.h"

namespace game {

class SpecialOfferProductView : public Scriptlet {
public:
    int productIndex = 0;                         // in the offer's list
    Ref<Label> saleLabel, fullPrice, productName; // each may be missing
    Ref<RealCurrencyProductController> realCurrencyProductController, fullPriceRealCurrencyProductController;
    Ref<InAppCurrencyProductController> inAppCurrencyProductController,
        fullPriceInAppCurrencyProductController;
    std::vector<Ref<SceneNode>> objectsToShowOnBought, objectsToHideOnBought;

    Event<Ref<SpecialOfferProductView>> productBought;

    virtual void init(std::shared_ptr<SpecialOfferModel> offer);
    bool isProductBought() const { return isProductBought_; }
    bool isPurchasing() const {
        return currentProductController_ && currentProductController_->isPurchasing();
    }
    void onPurchaseButtonClicked();
    void showBoughtObject(bool isBought);
    void showProductViewObjects(bool isForSale);

    void onDestroy() override;
    static void describe(Describe<SpecialOfferProductView>&);

protected:
    // The controller for what the offer has at this place.
    virtual Ref<BaseProductController> chooseController(const std::string& productName) const;
    virtual void makeRewardView(const std::shared_ptr<ProductModel>&) {}
    virtual void onPurchasingCompleted(Ref<BaseProductController> controller);

    bool isProductBought_ = false;

private:
    void initFullPriceProductController(const std::string& productName);

    Ref<BaseProductController> currentProductController_;
};

// The same with a picture of the goods. Which controller sells is up to the product; the other one is hidden.
class SpecialOfferProductViewVexelUI : public SpecialOfferProductView {
public:
    Ref<ResourceViewFactoryMap> resourceFactory;
    Ref<OfferCard> card; // in its place: it also shows how the goods fly

    void init(std::shared_ptr<SpecialOfferModel> offer) override;
    static void describe(Describe<SpecialOfferProductViewVexelUI>&);

protected:
    Ref<BaseProductController> chooseController(const std::string& productName) const override;
    void makeRewardView(const std::shared_ptr<ProductModel>& product) override;
    void onPurchasingCompleted(Ref<BaseProductController> controller) override;
};

}
