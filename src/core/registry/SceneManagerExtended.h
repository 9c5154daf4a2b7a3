// Loads scenes for the game. Whoever must let go of the old scene listens to sceneLoadStarted, which comes before
// the engine is asked.
#pragma once

#include "core/game.h"
#include "engine/scene/Scenes.h"

namespace game {

class SceneManagerExtended {
public:
    static SceneLoad loadScene(std::string name) {
        sceneLoadStarted.raise();
        return latest_ = Scenes::load(std::move(name));
    }
    static const SceneLoad& latestLoad() { return latest_; }

    static inline Event<> sceneLoadStarted;

private:
    static inline SceneLoad latest_;
};

}
