// Gives the loading screen of a change of scene, and takes it away when it is no longer needed.
#pragma once

#include "app/scenes/SceneLoader.h"

namespace game {

class SceneLoaderFactory : public Scriptlet {
public:
    Ref<SceneLoader> sceneLoaderBlueprint;

    // Calls back once, now or later; with nothing when there is none.
    virtual void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback);
    virtual void onDestroyed(Ref<SceneLoader> loader);

    static void describe(Describe<SceneLoaderFactory>&);

protected:
    static Ref<SceneNode> parent();                           // of all loading screens
    Ref<SceneLoader> copy(const Ref<SceneLoader>& blueprint); // absent, with a log line, when there is none
};

// Takes the one that stands in the scene already, and only switches it off.
class PreloadedLoaderSceneLoaderFactory : public SceneLoaderFactory {
public:
    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    void onDestroyed(Ref<SceneLoader> loader) override;

    static void describe(Describe<PreloadedLoaderSceneLoaderFactory>&);
};

}
