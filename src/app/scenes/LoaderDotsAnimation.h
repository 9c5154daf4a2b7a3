// A row of dots that grows, and begins anew.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class LoaderDotsAnimation : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> dots;
    double delay = 0.3; // seconds from one to the next

    void onEnable() override { startSteplet(play()); }
    static void describe(Describe<LoaderDotsAnimation>&);

private:
    Steplet play();
};

}
