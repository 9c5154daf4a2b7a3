/*
 * Shows one piece of a picture when its product is bought, and later plays its merging. Both steps
 * run the same way: play() starts a tween, and its end sets a flag and raises an event for the
 * picture. play() is virtual, so that a subclass can time that end differently.
 */
#include "shop/special/SpecialOfferImageFragment.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(SpecialOfferImageFragment) {
    using F = SpecialOfferImageFragment;
    d.base<Scriptlet>();
    d.field("productView", &F::productView);
    d.field("appearTween", &F::appearTween);
    d.field("mergeTween", &F::mergeTween);
    d.field("animator", &F::animator);
    d.field("fragmentNumber", &F::fragmentNumber);
}
DESCRIBE(SpecialOfferImageFragmentVexelUI) { d.base<SpecialOfferImageFragment>(); }

void SpecialOfferImageFragment::init() {
    listen(productView->productBought, {this, &SpecialOfferImageFragment::showFragment});
    // A product bought earlier shows its piece at once, without the tween and without
    // fragmentAppeared.
    isFragmentAppeared_ = productView->isProductBought();
    node()->setActive(isFragmentAppeared_);
}

void SpecialOfferImageFragment::showFragment() {
    if (appearTween) {
        node()->setActive(true);
        play(appearTween, {this, &SpecialOfferImageFragment::onFragmentAppear});
    } else if (animator && fragmentNumber > 0) {
        // The trigger is the number as text: piece 3 sets "3".
        animator->setTrigger(Text::toText(fragmentNumber));
    }
}

// Without a tween the piece merges within this call, so fragmentMerged is raised before it
// returns.
void SpecialOfferImageFragment::mergeFragment() {
    if (mergeTween)
        play(mergeTween, {this, &SpecialOfferImageFragment::onFragmentMerge});
    else
        onFragmentMerge();
}

void SpecialOfferImageFragment::play(const Ref<UITweener>& tween, Action<> ended) {
    tween->addOnFinished(std::move(ended));
    tween->playForward();
}

void SpecialOfferImageFragment::onFragmentAppear() {
    // Set before the event, because SpecialOfferImage asks for the flags of its pieces while it
    // handles it.
    isFragmentAppeared_ = true;
    fragmentAppeared.raise(this);
}

void SpecialOfferImageFragment::onFragmentMerge() {
    isFragmentMerged_ = true;
    fragmentMerged.raise(this);
}

void SpecialOfferImageFragmentVexelUI::play(const Ref<UITweener>& tween, Action<> ended) {
    tween->playForward();
    // The end is timed by a separate call in real time, not by the tween: a delay of 0.2 and a
    // duration of 0.5 call back after 0.7 seconds.
    Tween::call(node(), tween->delay + tween->duration, std::move(ended)).realTime();
}

}
