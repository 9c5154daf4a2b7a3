// Lets the reward pictures below its node fly somewhere, mostly from a sign of the lobby to what is paid with them.
#pragma once

#include "goods/views/FlyingRewardAnimation.h"

namespace game {

class AnimatedReward : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> pathPoints; // see FlightPath; may be empty
    Ref<SceneNode> effectsBlueprint;        // switched on as they leave; may be missing

    struct Flight {
        bool cloneDescriptions = false; // the pictures stay, and copies of them fly
        Ref<SceneNode> destination = {};
        float flyTime = 0;
        bool useOriginalDestination = false, ignoreTimeScale = true;
    };
    void play(Action<> callback,
              Flight flight); // called once the last one is there, or at once without any

    static void describe(Describe<AnimatedReward>&);
};

}
