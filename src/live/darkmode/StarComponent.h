// A star of a constellation. Its animator knows two moments: a won level lets it glimmer, the last one lights it. "StarProgress"
// is -1 while it rests; the moment's last event calls StopAnimation.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "ui/view/AnimatableBehaviour.h"

namespace game {

class StarComponent : public Scriptlet, public virtual IAnimatableBehaviour {
public:
    static constexpr const char *starProgress = "StarProgress", *lvlComplete = "lvlComplete",
                                *constellationComplete = "ConstellationComplete";
    static constexpr int nothingYet = 200; // as StarProgress

    Ref<SceneNode> cursorPosition; // for the cursor
    int maxLvl = 1;                // levels that it takes
    Ref<Animator> animator;
    Ref<SceneNode> unlit, lit;
    Ref<SceneNode> counter; // "1/2", of a star that takes several
    Ref<Label> counterText;
    float showCounterDelay = 0.8f; // seconds
    bool isSelected = false;       // a tap on it plays

    void setupLvlCount(int currentLvl, bool isShowCounter);
    Steplet animateSetupLvlCount(int currentLvl); // one more was won
    void showCounter(int currentLvl);
    void hideCounter();
    void constellationCompleteAnimation();
    void addCursor(const Ref<SceneNode>& cursor);
    void breathe(bool isBreathing); // the one that is next
    void onClick();

    bool isAnimationRunned() const override { return isAnimationRunned_; }
    void startAnimation(const std::string& name = {}) override;
    void stopAnimation(const std::string& name = {}) override;
    void addAnimationCallback(Action<> callback, const std::string& name = {}) override;

    static void describe(Describe<StarComponent>&);

private:
    static constexpr double longest = 1.5; // seconds. An animator that is silent for longer isn't waited for

    void onAnimated() { stopAnimation(); }
    Steplet lightStar(int value);
    Steplet showCounterWithDelay(int currentLvl);

    bool isAnimationRunned_ = false;
    Action<> animationCallback_;
};

}
