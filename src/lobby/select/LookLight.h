// Shows a thing of the island by daylight while all around it is night, so that the player sees the colours of its looks.
#pragma once

#include "core/game.h"
#include "engine/assets/Material.h"
#include "engine/scene/SceneNode.h"

namespace game {

class LookLight : public Scriptlet {
public:
    void shineOn(Ref<SceneNode> thing);
    void fade();

    void onLateFrame() override;
    static void describe(Describe<LookLight>&);

private:
    void putOut();

    Ref<SceneNode> thing_;
    Ref<Material> light_; // of all that has no light of its own
    bool isShining_ = false;
    float share_ = 0; // of the daylight
};

}
