// A button in the corner lets a figure make any of its moves, but for the last one of its list.
#pragma once

#include "core/game.h"
#include "engine/motion/Skeletal.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SpineAnimationSwitcher : public Scriptlet {
public:
    Ref<Skeletal> anim;

    void onGui() override;
    static void describe(Describe<SpineAnimationSwitcher>&);
};

}
