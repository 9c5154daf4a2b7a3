/*
 * Leads to a scene by name, or begins the present one anew. For "again" it matters whether a level
 * controller is there: with one, its current level is loaded once more, otherwise the scene loader
 * reloads the scene. The load is only started here; go() doesn't wait for it to end.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "tools/acts/JourneyAct.h"

namespace game {

namespace {

// Levels need one to be played, which the act "level" knows.
class SceneAct : public JourneyAct {
public:
    SceneAct()
        : JourneyAct("scene", "leads there, such as to the Lobby; \"again\" begins the present one anew") {
        takes("scene", scene_, sceneNames);
    }
    static void describe(Describe<SceneAct>&);

protected:
    Steplet go() override {
        auto level = S::di<FMInGameCycleController>();
        if (scene_ != "again")
            SceneLoaderManager::instance()->loadScene(scene_);
        else if (level)
            D::i<IGameSceneLoader>()->loadLevel(level->currentLvl(), false);
        else
            SceneLoaderManager::instance()->reloadScene();
        // Nothing is yielded, but without this go() would be no coroutine.
        co_return;
    }

private:
    static std::vector<std::string> sceneNames() {
        std::vector<std::string> names{"again"};
        // Scenes of other types are left out of the names offered; "again" stands first and is
        // there even if no lobby is found.
        for (auto& scene : ScenesContainer::instance()->scenes)
            if (scene.type == SceneType::Lobby) names.push_back(scene.name());
        return names;
    }

    std::string scene_;
};

DESCRIBE(SceneAct) { d.base<JourneyAct>().creates<Act>(); }

}

}
