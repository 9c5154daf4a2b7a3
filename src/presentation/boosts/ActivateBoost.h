// Shows which boost opens next: of several nodes, each with the name of a boost's resource, the first one that the player
// hasn't reached. The others stay as they are.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ActivateBoost : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> boosts;

    void onStart() override;
    static void describe(Describe<ActivateBoost>&);
};

}
