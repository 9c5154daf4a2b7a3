// An effect that popups start, in real time. What it needs to know comes first, through init().
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class QuestLogAnimation : public Scriptlet {
public:
    std::string animationName;                       // see QuestLogAnimationController
    Event<Ref<QuestLogAnimation>> animationFinished; // once for each start, also when it can't be played

    virtual void init(const std::vector<Value>&) {}
    virtual void startAnimation(Ref<SceneNode> additionalObject) = 0;

    static void describe(Describe<QuestLogAnimation>&);

protected:
    void finishAnimation() { animationFinished.raise(this); }
};

}
