#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

// What the story switches on: these nodes aren't there until the condition holds.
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
