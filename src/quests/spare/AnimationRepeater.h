// Plays copies of an animation one after the other.
#pragma once

#include "quests/questlog/QuestLogAnimation.h"

namespace game {

class AnimationRepeater : public Scriptlet {
public:
    Ref<QuestLogAnimation> anim; // copied
    int repeatAmount = 1;
    float delay = 0.33f; // seconds between them, in real time
    std::vector<Value> animationParameters;

    Event<Ref<AnimationRepeater>> onFirstAnimationFinished, onAnimationFinished; // the first; all

    void startAnimation();

    static void describe(Describe<AnimationRepeater>&);

private:
    Steplet spawn();
    void onSimpleAnimationFinished(Ref<QuestLogAnimation> animation);

    int remaining_ = 0;
};

}
