#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Marks the settings of the lobby; S::di finds them.
class LobbySettingsPanel : public Scriptlet {
public:
    void onCreate() override;
    static void describe(Describe<LobbySettingsPanel>&);
};

}
