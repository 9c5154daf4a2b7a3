// A boat on its way: it leans into its turns.
#pragma once

#include "lobby/anim/AnimationPathCreator.h"

namespace game {

class BoatAnimationPathCreator : public AnimationPathCreator {
public:
    Ref<SceneNode> slopeBody;
    float slopeCoeff = 1;     // degrees for each unit a second of sideways change
    int slopeSmoothness = 30; // frames over which it is evened out

    static void describe(Describe<BoatAnimationPathCreator>&);

protected:
    void init() override;
    void tween() override;

private:
    void slopeObject(Vec2 step);

    Vec2 prevPosition_, prevStep_;
    std::deque<float> slopeStory_;
    float slopeSum_ = 0;
};

}
