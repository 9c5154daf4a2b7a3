// The art of one state of a thing: all its pictures fade together, and animators of it play one after the other.
#pragma once

#include "core/game.h"
#include "engine/base/Easing.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

class IsoStaticStateView : public Scriptlet {
public:
    Ref<Animator> mainAnimator;

    // The first picture is the main one; shadows belong to the view, too.
    const std::vector<Ref<SpriteRenderer>>& renderers();
    Ref<SpriteRenderer> mainRenderer() { return renderers().empty() ? nullptr : renderers()[0]; }

    void setColor(const Colour& colour);
    void setAlpha(float alpha); // each picture keeps its colour
    Colour getColor();
    void disable();                   // its node
    void enableAnimators(bool value); // all of them

    // A second one replaces the first, whose callback is dropped.
    void tweenAlpha(float from, float to, float duration, Action<> onComplete = {}, Easing curve = {});
    void tweenLocalY(float to, float duration, Action<> onComplete = {}, Easing easing = {});
    void cancelTweens(bool doCallback);
    bool isTweening() const { return alphaTween_.isRunning() || moveTween_.isRunning(); }

    // Plays a state of the main animator, or of another one, to the end of its clip.
    void doCrossfade(const std::string& stateName, Ref<Animator> animator, Action<> onAnimationCompleted);

    void onDisable() override;
    static void describe(Describe<IsoStaticStateView>&);

private:
    Steplet play(std::string stateName, Ref<Animator> animator, Action<> onAnimationCompleted);

    std::vector<Ref<SpriteRenderer>> renderers_;
    Tween alphaTween_, moveTween_;
    bool isAnimationRunning_ = false;
};

}
