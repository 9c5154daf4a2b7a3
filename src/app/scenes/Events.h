// What the start and the changes of scene tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct SceneLoadingStarted {
    static constexpr const char* eventName = "SceneLoaderManager.SceneLoadingStarted";
    std::string category = "Scene", sceneName = {}, prevSceneName = {};
    static void describe(Describe<SceneLoadingStarted>&);
};

struct SceneLoadingFinished : SceneLoadingStarted {
    static constexpr const char* eventName = "SceneLoaderManager.SceneLoaded";
};

struct LoaderShown { // the loading screen
    static constexpr const char* eventName = "Loader.Show";
    std::string type = "DesignEvent", category = {}, subCategory = "Loader", result = "Show";
    static void describe(Describe<LoaderShown>&);
};

}
