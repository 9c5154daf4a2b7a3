// The settings of the lobby; S::di finds them. They close when their sign is sent away: what it makes room for needs the game
// to go on.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LobbySettingsPanel : public Scriptlet {
public:
    Ref<SceneNode> gear; // opens them

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<LobbySettingsPanel>&);
};

}
