// Fades a shadow out while certain clips play: somebody climbs, or lies in the water.
#pragma once

#include "core/game.h"
#include "engine/motion/Clip.h"
#include "engine/scene/SceneNode.h"

namespace engine {
class Animator;
class SpriteRenderer;
}

namespace game {

class ZevShadowKiller : public Scriptlet {
public:
    std::vector<Ref<Clip>> clipsDisablingShadow;
    Ref<SpriteRenderer> shadow;
    Ref<Animator> zevAnimator;
    float transitionTime = 0.5f; // seconds

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<ZevShadowKiller>&);

private:
    float finalAlpha_ = 1;
    bool isShadowHidden_ = false;
};

}
