// The window of an offer of several things, each of which brings a piece of a picture. It closes with the offer's time.
#pragma once

#include "shop/special/ISpecialOfferPopup.h"
#include "shop/special/SpecialOfferImage.h"
#include "ui/popups/BaseNGUIPopup.h"
#include "ui/widgets/TimerView.h"

namespace game {

class SpecialOfferPopup : public BaseNGUIPopup, public ISpecialOfferPopup {
public:
    Ref<TimerView> timerView;
    Ref<SpecialOfferImage> offerImage; // may be missing
    std::vector<Ref<SpecialOfferProductView>> productViews;

    void setup(std::shared_ptr<SpecialOfferModel> offer) override;

    static void describe(Describe<SpecialOfferPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;

private:
    void onProductBought(Ref<SpecialOfferProductView> view);
    void onTimeOut() { closePopup(); }

    std::shared_ptr<SpecialOfferModel> offerModel_;
};

}
