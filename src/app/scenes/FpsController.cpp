/*
 * Sets the target frame rate: applicationFrameRate at creation and between scenes, and after a
 * load the rate that settings holds for the active scene's type. follow() first waits for the
 * SceneLoaderManager, whose events drive the rest.
 */
#include "app/scenes/FpsController.h"

#include "app/scenes/SceneLoaderManager.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TargetFpsSettings) {
    d.field("sceneType", &TargetFpsSettings::sceneType);
    d.field("targetFps", &TargetFpsSettings::targetFps);
}
DESCRIBE(FpsController) {
    d.base<Scriptlet>();
    d.field("applicationFrameRate", &FpsController::applicationFrameRate);
    d.field("settings", &FpsController::settings);
}

void FpsController::onCreate() { Time::setTargetFrameRate(applicationFrameRate); }

Steplet FpsController::follow() {
    while (!SceneLoaderManager::instance()) co_yield nullptr;
    SceneLoaderManager::instance()->sceneLoaded.add({this, &FpsController::onSceneLoaded});
    // Between two scenes there is nothing to see.
    SceneLoaderManager::instance()->tmpSceneLoadStart.add(
        {this, [this] { Time::setTargetFrameRate(applicationFrameRate); }});
    // The active scene may have been loaded before the subscription, so its rate is set directly.
    onSceneLoaded();
}

void FpsController::onSceneLoaded() {
    // The first entry of a type counts.
    auto one =
        std::ranges::find(settings, SceneLoaderManager::activeSceneType(), &TargetFpsSettings::sceneType);
    Time::setTargetFrameRate(one == settings.end() ? applicationFrameRate : one->targetFps);
}

}
