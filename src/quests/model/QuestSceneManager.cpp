/*
 * Translates quest scenes into scene tags and back. loadScene starts a steplet that waits for a
 * running load and then loads the scene by its tag; the start of a load comes in through
 * onSceneLoadStarted, which stores the scene for lastQuestScene.
 */
#include "quests/model/QuestSceneManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(QuestSceneManager) { d.implements<IStartService>().creates<IStartService>(); }

static constexpr std::pair<QuestScene, const char*> tags[] = {{QuestScene::mainLobby, "lobby"},
                                                              {QuestScene::cafe, "cafe"},
                                                              {QuestScene::DarkMode, "darkmode"},
                                                              {QuestScene::singleEventsScene, "eventsLobby"}};

// Each QuestScene needs a row in tags: the result of find is used without a check for the end.
static std::string tagOf(QuestScene scene) {
    return std::ranges::find(tags, scene, &std::pair<QuestScene, const char*>::first)->second;
}

void QuestSceneManager::make() {
    ComponentProvider::registerComponent<QuestSceneManager>(shared_from_this());
    ComponentProvider::registerComponent<IQuestSceneManager>(shared_from_this());
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.add({this, &QuestSceneManager::onSceneLoadStarted});
}

bool QuestSceneManager::currentSceneIsQuestScene() {
    auto* active = SceneLoaderManager::activeScene();
    return active && active->type == SceneType::Lobby &&
           active->tag != tagOf(QuestScene::singleEventsScene) && active->tag != tagOf(QuestScene::DarkMode);
}

// Without an active scene the answer is yes, so waitThenLoad then loads nothing.
bool QuestSceneManager::isThisCurrentScene(QuestScene scene) const {
    auto* active = SceneLoaderManager::activeScene();
    return !active || active->tag == tagOf(scene);
}

// The number of the enumerator is stored, so renumbering QuestScene would change what saved values
// mean.
QuestScene QuestSceneManager::lastQuestScene() {
    return QuestScene(Prefs::getInt(lastQuestSceneKey, int(QuestScene::mainLobby)));
}

void QuestSceneManager::loadScene(QuestScene scene) {
    StepletRunner::immortalInstance()->runSteplet(waitThenLoad(shared_from_this(), scene));
}

// Holds the manager by shared_ptr to keep it alive across the waits. The scene is compared only
// after them, since the load that was running may already have led there.
Steplet QuestSceneManager::waitThenLoad(std::shared_ptr<QuestSceneManager> manager, QuestScene scene) {
    auto scenes = SceneLoaderManager::instance();
    while (scenes && scenes->isLoading()) co_yield nullptr;
    if (!scenes || manager->isThisCurrentScene(scene)) co_return;
    if (auto* description = ScenesContainer::instance()->getSceneDescriptionByTag(tagOf(scene)))
        scenes->loadScene(description->name());
    else
        DebugConsole::log("There is no scene " + tagOf(scene), LogType::Error);
}

// The start of a scene outside tags leaves the stored one as it was.
void QuestSceneManager::onSceneLoadStarted(const std::string& sceneName) {
    for (auto& [scene, tag] : tags) {
        auto* description = ScenesContainer::instance()->getSceneDescriptionByTag(tag);
        if (!description || description->name() != sceneName) continue;
        Prefs::setInt(lastQuestSceneKey, int(scene));
        return Prefs::save();
    }
}

}
