// Starts the game: settings and language, the services, the game's data with the player's progress, then the first scene
// that the player sees. What goes wrong is shown, and tried again. The game server may be missing or silent: then the game
// starts with what is on this device.
#pragma once

#include "app/startup/ServiceStarter.h"
#include "data/entities/LoadingEventArgs.h"
#include "engine/scene/SceneNode.h"

namespace game {

class GameLoader : public Scriptlet {
public:
    static inline int levelToPlay = 0; // 0: the lobby

    // Seconds since the start of waiting. What isn't there by the last one comes in beside the game.
    static constexpr double waitForServerLoginForSeconds = 2, syncWarningTimer = 3, longestWaitForServer = 5;

    void onStart() override;
    static void describe(Describe<GameLoader>&);

private:
    void startServices();
    Steplet load();
    static Steplet loadFromServer();
    void enter();

    std::optional<LoadingEventArgs> answer_;
    ServiceStarter services_;
};

}
