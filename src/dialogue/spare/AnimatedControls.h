// A part of the screen that its animator lets come and go: a trigger starts the movement, and when it is over the panel
// is switched off. Without an animator, or a name for the trigger, both happen at once.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Graphic.h"

namespace game {

class AnimatedControls {
public:
    struct AnimationTransitions {
        std::string showTrigger = "Show", hideTrigger = "Hide";
        static void describe(Describe<AnimationTransitions>&);
    };

    Ref<Graphic> panel;
    AnimationTransitions animationTransitions;

    bool isVisible() const { return isVisible_; }
    void showPanel();
    void hidePanel(Action<> onHidden = {}); // called once it has disappeared

protected:
    template<class T> static void describePanel(Describe<T>& d) {
        d.field("panel", &T::panel);
        d.field("animationTransitions", &T::animationTransitions);
    }

private:
    static constexpr double patience = 10; // seconds, with an animator that stays where it is

    bool fire(const std::string& trigger);
    static Steplet waitAndDisable(Ref<Animator> animator, Ref<SceneNode> panel, Action<> onHidden);

    Steplet hiding_;
    bool isVisible_ = false;
};

}
