// What the story switches on: these nodes aren't there until the condition holds.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class StorySwitch : public Scriptlet {
public:
    std::string condition; // in Lua
    std::vector<Ref<SceneNode>> nodes;

    void onEnable() override { startSteplet(watch()); }
    static void describe(Describe<StorySwitch>&);

private:
    Steplet watch();
    void show(bool isOn);
};

}
