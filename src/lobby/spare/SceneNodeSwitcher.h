// Shows other nodes as long as it is there itself.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

// onEnable and onDisable go through two virtual methods, so a derived class can change either
// step. Targets are set, not counted: of two switchers with the same target, the last to act
// decides.
class SceneNodeSwitcher : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> targetObjects;

    virtual void enableTargets() { setTargets(true); }
    virtual void disableTargets() { setTargets(false); }

    void onEnable() override { enableTargets(); }
    void onDisable() override { disableTargets(); }
    static void describe(Describe<SceneNodeSwitcher>&);

private:
    void setTargets(bool areShown) {
        for (auto& target : targetObjects)
            if (target) target->setActive(areShown);
    }
};

}
