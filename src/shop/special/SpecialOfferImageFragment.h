// A piece of the picture of an offer: it comes when its product is bought.
#pragma once

#include "engine/motion/Animator.h"
#include "shop/special/SpecialOfferProductView.h"
#include "ui/tweens/UITweener.h"

namespace game {

class SpecialOfferImageFragment : public Scriptlet {
public:
    Ref<SpecialOfferProductView> productView;
    Ref<UITweener> appearTween, mergeTween; // each may be missing
    Ref<Animator> animator;                 // in place of the first one: a trigger named by the number
    int fragmentNumber = 0;

    Event<Ref<SpecialOfferImageFragment>> fragmentAppeared, fragmentMerged;

    void init();
    void mergeFragment();
    bool isFragmentAppeared() const { return isFragmentAppeared_; }
    bool isFragmentMerged() const { return isFragmentMerged_; }

    static void describe(Describe<SpecialOfferImageFragment>&);

protected:
    // Calls back at the end of the tween.
    virtual void play(const Ref<UITweener>& tween, Action<> ended);

private:
    void showFragment();
    void onFragmentAppear();
    void onFragmentMerge();

    bool isFragmentAppeared_ = false, isFragmentMerged_ = false;
};

// The same in a window for which the time of the game stands still.
class SpecialOfferImageFragmentVexelUI : public SpecialOfferImageFragment {
public:
    static void describe(Describe<SpecialOfferImageFragmentVexelUI>&);

protected:
    void play(const Ref<UITweener>& tween, Action<> ended) override;
};

}
