// Shows icons that stand in the scene from certain levels on.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class LobbyIconsSwitcher : public Scriptlet {
public:
    std::vector<int> levels; // of each icon the first level with it
    std::vector<Ref<SceneNode>> icons;

    void onStart() override;
    static void describe(Describe<LobbyIconsSwitcher>&);
};

}
