// Opens the island: waits until the ground is there, then wakes the camera. Nobody sees the island before.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LobbyStarter : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<LobbyStarter>&);

private:
    Steplet start();
};

}
