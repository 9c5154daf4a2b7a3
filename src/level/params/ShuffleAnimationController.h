// How blocks fly when the board is mixed: each swings around the middle to its new place.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ShuffleAnimationController : public SingletonAssetlet<ShuffleAnimationController> {
public:
    Curve animCurve{{0, 0, 0, 0}, {1, 1, 0, 0}};
    float cp_k = 0.004f; // for each degree of the turn: how far the way swings out, in world units
    float shortest = 0.35f, t_k = 0.0015f; // seconds, and what each degree of the turn adds

    // From its position, counter-clockwise. Gives the seconds that it takes.
    double applyShuffleRotateAnimation(const Ref<SceneNode>& target, Vec2 destination, Vec2 centre) const;

    static void describe(Describe<ShuffleAnimationController>&);
};

}
