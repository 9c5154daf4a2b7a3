// A bird that flies over the island for ever, in wide curves: right and up, right and down, left and down, left and up.
#pragma once

#include "core/game.h"
#include "engine/base/Easing.h"
#include "engine/base/Rect.h"
#include "engine/scene/SceneNode.h"

namespace game {

class Bird : public Scriptlet {
public:
    Ref<SceneNode> birdSceneNode; // flies to the right by itself, and is mirrored for the left
    Rect area{-15, 0, 30, 13};    // in which it stays
    float durationRate = 0.5f;    // seconds for each unit of the way
    float positionEpsilon = 3;    // the shortest way along each axis, where there is room for it
    float bezierCpk1Coord = 0.7f, bezierCpk2Coord = 0.7f; // how far its turns reach, as shares of the way

    void onStart() override { fly(); }
    void onFrame() override;
    static void describe(Describe<Bird>&);

private:
    void fly();
    Vec2 randomPosition() const;

    int bezierTurn_ = 0; // flights so far
    Vec2 last_;
};

}
