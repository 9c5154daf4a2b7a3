// The window of an offer of several things, each of which brings a piece of a picture. With the whole picture it stays, although the
// offer is over then.
//
// An animator may show each purchase: its parameter "OfferStatus" is the place of the product then, else -1, and the animation
// tells its end through stopAnimation().
#pragma once

#include "shop/special/ISpecialOfferPopup.h"
#include "shop/special/SpecialOfferImage.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/view/AnimatableBehaviour.h"
#include "ui/view/OnOffObjects.h"
#include "ui/widgets/TimerView.h"

namespace game {

class SpecialOfferPopupVexelUI : public VexelUIPopup, public ISpecialOfferPopup, public IAnimatableBehaviour {
public:
    static constexpr const char* animatorEventState = "OfferStatus";

    Ref<TimerView> timerView;
    std::vector<Ref<SceneNode>> timerViewParts; // seen while the time runs
    Ref<SpecialOfferImageVexelUI> offerImage;
    std::vector<Ref<SpecialOfferProductViewVexelUI>> productViews;
    Ref<Animator> animator;                   // may be missing
    bool closePopupIfEverythingBought = true; // else it waits for the player
    std::string mergeTrigger = "Merge";
    OnOffObjects everythingBought; // shown and hidden from then on
    Ref<Label> title, description; // the texts of the offer; may be missing

    void setup(std::shared_ptr<SpecialOfferModel> offer) override;

    bool isAnimationRunned() const override { return isAnimationRunned_; }
    void startAnimation(const std::string& name = {}) override;
    void stopAnimation(const std::string& name = {}) override;
    void addAnimationCallback(Action<> callback,
                              const std::string& name = {}) override; // throws: nobody may wait

    static void describe(Describe<SpecialOfferPopupVexelUI>&);

protected:
    bool isReadyToClose(bool isOpenNewPopup, bool isCloseButton) override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    void onProductBought(Ref<SpecialOfferProductView> view);
    Steplet showPurchase(Ref<SpecialOfferProductView> view);
    void showTime(bool isShown) const;
    bool isEverythingBought() const;

    std::shared_ptr<SpecialOfferModel> offerModel_;
    bool isAnimationRunned_ = false;
};

}
