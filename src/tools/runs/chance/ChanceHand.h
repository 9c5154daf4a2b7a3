// Touches anything, as a child does that has got hold of the phone: buttons most of all, places, drags, a second finger, Back.
// Often at once after the touch before, or after a window has opened, which is when something is still on its way.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ChanceHand {
public:
    explicit ChanceHand(uint64_t seed) : chance_(seed) {}

    void play(); // once a frame, before it
    void letGo();

private:
    void touch();
    void tapButton();
    double pause();
    Vec2 anywhere();
    bool happens(int percent) { return chance_.range(0, 100) < percent; }

    Random chance_;
    double next_ = 0;    // touch, in the game's real time
    Ref<SceneNode> top_; // the window that was there in the last frame
    std::set<int> down_; // fingers
};

}
