// Shows one node while the game speaks to a certain social network, and another one while it speaks to any other.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ToggleBySocialWidget : public Scriptlet {
public:
    std::string socialTag;                      // such as "vk"
    Ref<SceneNode> whenMatched, whenNotMatched; // either may be missing

    void onFrame() override;
    static void describe(Describe<ToggleBySocialWidget>&);
};

}
