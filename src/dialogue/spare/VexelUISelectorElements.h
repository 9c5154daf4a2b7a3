// The parts of a sign that tells what would be used now.
#pragma once

#include "dialogue/spare/AnimatedControls.h"
#include "engine/ui/Label.h"

namespace game {

class VexelUISelectorElements : public Scriptlet {
public:
    Ref<Graphic> mainGraphic, reticleInRange, reticleOutOfRange;
    Ref<Label> nameText, useMessageText;
    Colour inRangeColor{1, 0.92f, 0.016f}, outOfRangeColor{0.5f, 0.5f, 0.5f};
    AnimatedControls::AnimationTransitions animationTransitions;

    static void describe(Describe<VexelUISelectorElements>&);
};

}
