/*
 * Ties the loader on its node to the curtain. Once inited, the curtain closes or is covered by the
 * picture, and loading begins; once loading is completed, the curtain opens and the loader is told
 * to go. The derived class calls loadScene() and destroy() itself, which suits a loader with both
 * automatic flags off.
 */
#include "app/scenes/SceneLoaderComponent.h"

#include "app/scenes/SceneCurtain.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(SceneLoaderComponent) { d.base<Scriptlet>(); }
DESCRIBE(CurtainSceneLoaderComponent) {
    d.base<SceneLoaderComponent>();
    d.field("picture", &CurtainSceneLoaderComponent::picture);
    d.field("patience", &CurtainSceneLoaderComponent::patience);
    d.field("fadeTime", &CurtainSceneLoaderComponent::fadeTime);
}

void SceneLoaderComponent::onCreate() {
    sceneLoader_ = node()->get<SceneLoader>();
    sceneLoader_->inited.add({this, &SceneLoaderComponent::onInited});
    sceneLoader_->sceneLoadingBegan.add({this, &SceneLoaderComponent::onSceneLoadingBegan});
    sceneLoader_->sceneLoadingCompleted.add({this, &SceneLoaderComponent::onSceneLoadingCompleted});
}

void CurtainSceneLoaderComponent::onInited() { startSteplet(close()); }

Steplet CurtainSceneLoaderComponent::close() {
    auto curtain = SceneCurtain::instance();
    // Without patience the picture is there at once, and nothing closes.
    if (patience <= 0) {
        curtain->cover(picture);
        sceneLoader_->loadScene();
        co_return;
    }
    double since = Time::real();
    co_yield curtain->close();
    sceneLoader_->loadScene();
    // The closing counts as waiting: with a patience of 1 and 0.35 seconds of closing, 0.65
    // remain. A load that is over sooner never shows the picture.
    co_yield RealSeconds{since + patience - Time::real()};
    if (!picture) co_return;
    sceneLoader_->backgroundNeeded.raise(sceneLoader_);
    curtain->cover(picture, fadeTime);
}

void CurtainSceneLoaderComponent::onSceneLoadingCompleted() {
    // Ends a close() that is still waiting, or it would lay its picture over the opening curtain.
    stopAllSteplets();
    startSteplet(open());
}

// What can be seen can be touched: the loader ends, and the lock with it, as the curtain begins to open.
Steplet CurtainSceneLoaderComponent::open() {
    auto curtain = SceneCurtain::instance();
    while (curtain->isFading()) co_yield nullptr;
    curtain->open();
    sceneLoader_->destroy();
}

}
