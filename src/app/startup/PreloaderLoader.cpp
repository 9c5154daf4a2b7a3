/*
 * Waits until isReady() agrees or the time is up, shows the picture, then starts the framework
 * services and goes on to the linked scene.
 */
#include "app/startup/PreloaderLoader.h"

#include "app/startup/RuxaSimpleLoaderView.h"
#include "app/startup/StartLog.h"
#include "core/registry/SceneManagerExtended.h"
#include "core/services/FrameworkServices.h"
#include "data/wipe/Wipe.h"
#include "engine/base/Log.h"
#include "engine/device/Screen.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(PreloaderLoader) {
    d.base<Scriptlet>();
    d.field("sceneLink", &PreloaderLoader::sceneLink);
}

Steplet PreloaderLoader::load() {
    StartLog::begin();
    // The condition is tested before the first yield, so a start that is ready at once loses no
    // frame here.
    for (double since = Time::unscaled(); !isReady(); co_yield nullptr)
        if (Time::unscaled() - since > longestWait) {
            Log::warning("the start went on without what it waited for", "PreloaderLoader");
            break;
        }
    // Requested here but awaited at the end, so that the work in between needn't wait for it.
    SceneLoad next = SceneManagerExtended::loadScene(sceneLink.shortName);
    RuxaSimpleLoaderView::prepareNextScene();
    co_yield nullptr; // the picture is there
    StartLog::onFirstPicture();
    Wipe::complete();
    FrameworkServices::start();
    Screen::keepAwake(true);
    co_yield next;
}

}
