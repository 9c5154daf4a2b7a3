// Shows how much the player has of a resource, and when it grows back. What the game doesn't know hides itself.
//
#pragma once

#include "data/resources/ResourceUserData.h"
#include "ui/view/AnimatableBehaviour.h"
#include "ui/view/AnimatableLabel.h"
#include "ui/widgets/IResourceCounter.h"
#include "ui/widgets/ResourceView.h"
#include "ui/widgets/TimerView.h"

namespace game {

class TrackingResourceView : public ResourceView,
                             public virtual IAnimatableBehaviour,
                             public virtual IResourceCounter {
public:
    Ref<AnimatableLabel> resourceValueLabel;
    bool countsUp = false;                     // to a new amount, and down; its icon jumps when there is more
    Ref<Label> timeLabel;                      // to the next one
    Ref<TimerViewLogic> resourceRestoringTime; // how long one takes
    Ref<SceneNode> infiniteSprite;             // in place of the amount while it is unlimited
    Ref<SceneNode> addButton;                  // there while more fits in
    OnOffObjects timerActiveObjects, restoreActiveObjects; // on while it grows, while more fits in

    void freeze() override;
    void freezeWithout(int onTheWay); // shows so much less than there is
    double unfreeze() override;
    bool isFrozen() const { return isFrozen_; }
    void setResourceValueLabel(int oldValue, int currentValue, bool isAnimated);
    // Lets the time of a frozen view run; in seconds.
    void tweenTimerValue(float from, float to, double time, Action<> onFinish);

    struct Step {
        double seconds;
        int amount; // at its end
    };
    static std::vector<Step> getTimings(int from,
                                        int to); // how it counts: from is where the first one begins

    // These play a trigger of its animator.
    bool isAnimationRunned() const override { return isAnimationRunned_; }
    void startAnimation(const std::string& trigger = {}) override;
    void stopAnimation(const std::string& name = {}) override;
    void addAnimationCallback(Action<> callback, const std::string& name = {}) override;

    void onFrame() override;
    static void describe(Describe<TrackingResourceView>&);

private:
    void showAmount(int amount);
    void showTime(const ResourceUserData& resource) const;
    static std::string timeText(int seconds);

    int shown_ = -1; // none yet
    int onTheWay_ = 0;
    bool isFrozen_ = false, isAnimationRunned_ = false;
    Steplet counting_;
    Action<> animationCallback_;
};

}
