// The quick menu of the island, whose camera rests meanwhile.
#pragma once

#include "engine/base/Lock.h"
#include "tools/debug/DebugToolsList.h"
#include "tools/debug/island/IslandTools.h"

namespace game {

class LobbyToolsMenu : public DebugToolsList {
public:
    Ref<SceneNode> canvasBlueprint;
    Ref<SetPlayerNameTools> playerNameUpdater;

    void showMenu() override;
    void hideMenu() override;

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<LobbyToolsMenu>&);

private:
    // The name doesn't matter: loading any scene closes the menu, and does so at the start rather
    // than when the new scene is there.
    void onSceneLoadStart(const std::string&) { close(); }

    // Empty while the camera is free.
    Lock camera_;
};

}
