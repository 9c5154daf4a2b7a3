#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Where rewards fly to, and come from: the counters of a scene, by the name of what they count.
class FlyingRewardDestinationsContainer : public Scriptlet {
public:
    struct Destination {
        std::string name;
        Ref<SceneNode> node;
        static void describe(Describe<Destination>&);
    };
    std::vector<Destination> destinations;

    Ref<SceneNode> get(const std::string& name) const; // absent when there is none

    static void describe(Describe<FlyingRewardDestinationsContainer>&);
};

}
