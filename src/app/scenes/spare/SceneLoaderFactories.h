// The kinds of SceneLoaderFactory whose loading screens aren't the usual one.
#pragma once

#include "app/scenes/SceneLoaderFactory.h"
#include "ui/bundles/AssetReference.h"

namespace game {

// Its loading screen lies in a bundle. One that doesn't come within `patience` makes way for the usual one.
class CustomSceneLoaderFactory : public SceneLoaderFactory {
public:
    AssetReference sceneLoader;
    double patience = 2; // seconds

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<CustomSceneLoaderFactory>&);

private:
    Steplet create(Action<Ref<SceneLoader>> callback);
};

// Levels have a choice of screens that tell something about the game.
class IngameHintSceneLoaderFactory : public SceneLoaderFactory {
public:
    std::string ingameSceneName;
    std::vector<Ref<SceneLoader>> ingameLoaderBlueprints;

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<IngameHintSceneLoaderFactory>&);

private:
    Ref<SceneLoader> getRandomLoader() const;
};

// A built-in screen that is only loaded while it is needed.
class ResourceSceneLoaderFactory : public SceneLoaderFactory {
public:
    std::string sceneLoaderBlueprintName;

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    void onDestroyed(Ref<SceneLoader> loader) override;
    static void describe(Describe<ResourceSceneLoaderFactory>&);

private:
    Steplet create(Action<Ref<SceneLoader>> callback);
    Steplet cleanUp();
};

}
