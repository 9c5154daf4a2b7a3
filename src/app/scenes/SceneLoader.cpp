/*
 * Takes the game to its target by way of the scene "tmp" and reports each stage by an event.
 * init() resets the state and starts preparing the target, loadScene() starts load(), and
 * destroy() raises the last event. Loading goes through run(), so an exception and a failed load
 * both end in hasFailed_. While isHold_ is set, load() waits before it completes, and destroy()
 * only notes the wish, which setHold(false) then carries out.
 */
#include "app/scenes/SceneLoader.h"

#include "app/scenes/Events.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/SceneManagerExtended.h"
#include "core/settings/DeviceStatus.h"
#include "core/settings/ScenesContainer.h"
#include "core/steplets/StepletWithData.h"
#include "engine/scene/PackedTrees.h"
#include "engine/scene/Time.h"
#include "ui/view/SceneContext.h"

namespace game {

DESCRIBE(SceneLoader) {
    d.base<Scriptlet>();
    d.field("loadSceneAfterInit", &SceneLoader::loadSceneAfterInit);
    d.field("destroyAfterLoadScene", &SceneLoader::destroyAfterLoadScene);
    d.field("background", &SceneLoader::background);
    d.field("overriddenBackground", &SceneLoader::overriddenBackground);
    d.call("LoadScene", &SceneLoader::loadScene);
    d.call("Destroy", &SceneLoader::destroy);
}
DESCRIBE(SceneContextSceneLoader) { d.base<SceneLoader>(); }

void SceneLoader::onCreate() {
    // A loader with a parent lasts as long as that one; a root would go with the old scene, and
    // load() with it.
    if (!node()->parent()) node()->keepAcrossScenes();
    if (overriddenBackground) overriddenBackground->node()->setActive(false);
}

void SceneLoader::setBackground(Ref<Sprite> sprite) {
    if (background) background->sprite = std::move(sprite);
    if (overriddenBackground) overriddenBackground->node()->setActive(false);
}

void SceneLoader::overrideBackground(Ref<Sprite> sprite) {
    if (!overriddenBackground) return;
    overriddenBackground->sprite = std::move(sprite);
    overriddenBackground->node()->setActive(true);
    if (background) background->node()->setActive(false);
}

void SceneLoader::init(const std::string& sceneName, bool isShowHint, Service<IAwaitable> waitForSync) {
    notify(LoaderShown());
    sceneName_ = sceneName;
    // Taken now, as the active scene is another one once loading has begun.
    prevSceneName_ = Scenes::activeName();
    isShowHint_ = isShowHint;
    waitForSync_ = std::move(waitForSync);
    // Reset before inited is raised, so that a listener can already set a hold.
    isHold_ = isDestroyAsked_ = hasFailed_ = false;
    preparePackedScene(sceneName); // while the screen closes
    inited.raise(this);
    if (loadSceneAfterInit) loadScene();
}

void SceneLoader::loadScene() {
    sceneLoadingBegan.raise(this);
    startSteplet(load());
}

Steplet SceneLoader::load() {
    if (auto device = D::i<DeviceStatus>()) {
        device->lockRotation();
        // Kept in a member, because the rotation stays locked until beforeDestroy() is over.
        rotation_ = Lock({device.get(), &DeviceStatus::unlockRotation});
    }
    tmpSceneLoadingBegan.raise(this);
    Lock stillness = Time::hold(0); // what still goes on in the old scene would miss its services
    co_yield nullptr;
    co_yield run(getTmpSceneLoadOperation());
    stillness.release();
    tmpSceneLoaded.raise(this);
    // The wait takes place after the old scene has gone and before the target is begun.
    if (waitForSync_) co_yield waitForSync_->execute();
    co_yield loadTarget();
    co_yield nullptr; // the new scene's first frame is the longest
    sceneReadyToShow.raise(this);

    // The time counts from when the scene is ready, not from when the hold was set: one that is
    // never released delays the showing by about 20 seconds.
    for (double since = Time::unscaled(); isHold_; co_yield nullptr)
        if (Time::unscaled() - since > longestHold) {
            DebugConsole::log("SceneLoader", sceneName_ + " was held for too long", LogType::Error);
            isHold_ = false;
        }
    sceneLoadingCompleted.raise(this);
    co_yield beforeDestroy();
    rotation_.release();
    if (destroyAfterLoadScene) destroy();
}

// No change of scene ends behind a closed curtain.
Steplet SceneLoader::loadTarget() {
    // Forgets a failure of the "tmp" load; only that of the target leads to the lobby.
    hasFailed_ = false;
    co_yield run(getSceneLoadOperation());
    if (!hasFailed_) co_return;
    DebugConsole::log("SceneLoader", "can't load " + sceneName_, LogType::Error);
    auto lobby = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
    // If the lobby itself failed there is no second try, and hasFailed_ stays true.
    if (!lobby || lobby->name() == sceneName_) co_return;
    Toast::log(Localization::get("scene_failed"), Toast::LogLevel::Warning, 5);
    // getSceneLoadOperation() reads the name afresh, so the same call now loads the lobby.
    redirect(lobby->name());
    hasFailed_ = false;
    co_yield run(getSceneLoadOperation());
}

// What an operation throws is a failure, too.
Steplet SceneLoader::run(Steplet operation) {
    StepletWithData running(*this, std::move(operation));
    co_yield running.steplet();
    if (!running.ex()) co_return;
    DebugConsole::log(*running.ex());
    hasFailed_ = true;
}

Steplet SceneLoader::loadBuiltIn(std::string name) {
    SceneLoad load = SceneManagerExtended::loadScene(std::move(name));
    co_yield load;
    if (load.failed()) hasFailed_ = true;
}

Steplet SceneLoader::getSceneLoadOperation() { return loadBuiltIn(sceneName_); }
Steplet SceneLoader::getTmpSceneLoadOperation() { return loadBuiltIn(tmpSceneName); }

// isHold_ has to change first, since destroy() looks at it.
void SceneLoader::setHold(bool isHold) {
    isHold_ = isHold;
    if (!isHold && isDestroyAsked_) destroy();
}

void SceneLoader::destroy() {
    // Also clears an earlier wish when nothing holds any more.
    isDestroyAsked_ = isHold_;
    if (!isHold_) destroyed.raise(this);
}

// Loads nothing: the scene stays, and only its active context changes.
Steplet SceneContextSceneLoader::getSceneLoadOperation() {
    SceneContext::setActiveContext(sceneName());
    co_return;
}

}
