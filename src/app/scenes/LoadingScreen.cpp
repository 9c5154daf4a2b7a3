/*
 * Runs the work and, if a scene is loading as it begins, holds the loader until it is over.
 */
#include "app/scenes/LoadingScreen.h"

#include "app/scenes/SceneLoaderManager.h"
#include "engine/base/Guard.h"

namespace game {

Steplet LoadingScreen::holdDuring(Steplet work) {
    auto scenes = SceneLoaderManager::instance();
    // Remembered, so that hold and release stay paired if the loading ends meanwhile.
    bool isHidden = scenes && scenes->isLoading();
    if (isHidden) scenes->holdLoader();
    try {
        co_yield work;
    } catch (...) {
        reportException();
    }
    if (isHidden) co_yield scenes->stopHoldingLoader();
}

}
