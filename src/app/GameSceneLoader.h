// Starts levels and leads back from them. The board is loaded first, then SceneLoaderManager changes the scene. One change at
// a time: what is asked for meanwhile is refused.
#pragma once

#include "core/settings/ScenesContainer.h"
#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

class FMInGameCycleController;
class InGameModel;
class InGameSelectorModel;

class GameSceneLoader : public Scriptlet, public virtual IGameSceneLoader {
public:
    std::string levelResourcePopup = "GetLifes/fm_GetLifesPopup"; // for a player without lives

    bool loadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups = true) override;
    void loadLobby() override; // from a level: to where it was begun
    bool isLoading() const override;
    void loadScene(SceneType type);
    void loadSceneByTag(const std::string& tag);  // that ScenesContainer gives it
    void loadSceneAndWaitForSync(SceneType type); // it shows what the player's other devices did, too
    std::shared_ptr<LvlModel> nextLevel() const override;

    // Plays the levels in place of a person, without lives and lessons: is given each that begins. Empty: a person plays.
    static inline std::function<void(const Ref<FMInGameCycleController>&)> bot;
    static inline bool hasNoLessons = false;
    // Of the next level, in place of its own. Who plays that again from within gets the same.
    static inline std::shared_ptr<InGameModel> ownBoard;

    void onCreate() override;
    static void describe(Describe<GameSceneLoader>&);

private:
    void onBoard(const std::shared_ptr<LvlModel>& lvl, const std::shared_ptr<InGameSelectorModel>& selector);
    void ask(const SceneDescription* scene, bool waitsForSync = false);
    void go(const SceneDescription& scene, bool waitsForSync = false);
    void onSceneLoaded();

    Lock screen_;          // held while the board is loaded
    std::string cameFrom_; // the lobby in which the player chose the level
};

}
