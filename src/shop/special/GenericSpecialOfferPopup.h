// The window of a special offer that sells one thing for money: what it is, what it costs here and in the shop, and how long it
// stays. Its time begins when it is seen.
#pragma once

#include "goods/products/DiscountLabel.h"
#include "goods/products/RealCurrencyProductController.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "shop/special/ISpecialOfferPopup.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/TimerView.h"

namespace game {

class GenericSpecialOfferPopup : public VexelUIPopup, public ISpecialOfferPopup {
public:
    Ref<RealCurrencyProductController> productController,
        fullPriceProductController;                       // the second may be missing, as all below
    Ref<ResourceViewFactoryMap> resourceFactory;          // shows the goods, where no OfferCard does
    Ref<ResourceViewFactoryMap> onlyCoinsResourceFactory; // in its place where there is nothing but gold
    std::vector<Ref<SceneNode>> timerObjects;             // seen while the time runs
    Ref<TimerView> timerView;
    Ref<DiscountLabel> discountLabel;
    Ref<Label> title, description;

    void setup(std::shared_ptr<SpecialOfferModel> offer) override;
    virtual std::string realCurrencyProduct() const; // what it sells

    static void describe(Describe<GenericSpecialOfferPopup>&);

protected:
    void makeRewardView(const std::shared_ptr<ProductModel>& product,
                        const Ref<ResourceViewFactoryMap>& factory);
    virtual void onPurchasingCompleted(Ref<BaseProductController> controller);
    bool isReadyToClose(bool isOpenNewPopup, bool isCloseButton) override;
    void onHide(PopupState previous, bool isSilent) override;

    const std::shared_ptr<SpecialOfferModel>& offerModel() const { return offerModel_; }

private:
    void initProductController();
    void startTimer();
    void makeDescription();
    static void localizeString(const std::string& key, const Ref<Label>& label);
    bool isForSale() const;

    std::shared_ptr<SpecialOfferModel> offerModel_;
    bool isProductBought_ = false;
};

}
