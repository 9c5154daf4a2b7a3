// Knows which scene a quest happens in, leads there, and remembers the last one in which the player was.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "dialogue/ports/IQuestSceneManager.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class QuestSceneManager : public std::enable_shared_from_this<QuestSceneManager>,
                          public IQuestSceneManager,
                          public IStartService {
public:
    static constexpr const char* lastQuestSceneKey = "lastQuestScene"; // of the device

    static bool
    currentSceneIsQuestScene(); // the story goes on here: in a lobby, but not on the map of an event or in the sky
    bool isThisCurrentScene(QuestScene scene) const override; // also where a scene stands for all of them
    void loadScene(QuestScene scene) override;                // once a change that goes on is over
    static QuestScene lastQuestScene();
    void loadLastQuestScene() { loadScene(lastQuestScene()); }

    void make() override;
    static void describe(Describe<QuestSceneManager>&);

private:
    static Steplet waitThenLoad(std::shared_ptr<QuestSceneManager> manager, QuestScene scene);
    void onSceneLoadStarted(const std::string& sceneName);
};

}
