// The way from one scene of the game to another.
#pragma once

#include "models/catalogue/LvlModel.h"

namespace game {

// The scene in which levels are played.
class ILevelScene {
public:
    virtual ~ILevelScene() = default;
    virtual void play(std::shared_ptr<LvlModel> level) = 0; // the session runs after the call
};

class IGameSceneLoader {
public:
    virtual ~IGameSceneLoader() = default;
    // False when the player has no life for it; a popup may then say when the next one comes.
    virtual bool loadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups = true) = 0;
    virtual void loadLobby() = 0;
    virtual bool isLoading() const = 0; // a change of scene is going on
    // That the player should play; null after the last.
    virtual std::shared_ptr<LvlModel> nextLevel() const = 0;
};

}
