// The window of an offer of the chain.
#pragma once

#include "shop/offers/UIOfferPopupComponent.h"

namespace game {

// Leaves all work on the offer to its component: setup() hands on the model and this window, and
// onHide() ends it.
class OfferPopup : public VexelUIPopup, public IOfferPopup {
public:
    Ref<OfferPopupComponent> offerPopupComponent;

    void setup(const std::shared_ptr<OfferModel>& offer) override { offerPopupComponent->setup(offer, this); }
    static void describe(Describe<OfferPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;
};

}
