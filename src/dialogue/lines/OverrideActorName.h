// The name of somebody whom the database doesn't know.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class OverrideActorName : public Scriptlet {
public:
    std::string overrideName;

    // That of the node, of one below it or of its parent; without one the node's own.
    static std::string getActorName(const Ref<SceneNode>& node);
    static void describe(Describe<OverrideActorName>&);
};

}
