// The quick menu of the island, whose camera rests meanwhile.
#pragma once

#include "engine/base/Lock.h"
#include "tools/debug/DebugToolsList.h"

namespace game {

class LobbyToolsMenu : public DebugToolsList {
public:
    Ref<SceneNode> canvasBlueprint;

    void showMenu() override;
    void hideMenu() override;

    void onEnable() override;
    void onDisable() override { camera_ = {}; }
    static void describe(Describe<LobbyToolsMenu>&);

private:
    Lock camera_;
};

}
