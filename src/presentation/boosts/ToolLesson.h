// The first time that the player holds a tool, a hand shows him a place that is worth it.
#pragma once

#include "level/boosts/BoostSwitcher.h"
#include "presentation/hints/HintPointer.h"

namespace game {

class ToolLesson : public Scriptlet {
public:
    void init(const Ref<BoostSwitcher>& boosts, const Ref<SceneNode>& hud);

    void onDestroy() override;
    static void describe(Describe<ToolLesson>&);

private:
    void onArmed(const Ref<Boost>& boost);
    void hide();
    void learn(const Ref<Boost>& boost);

    Ref<HintPointer> finger_; // hangs on the HUD, which stays
    Lock light_;
};

}
