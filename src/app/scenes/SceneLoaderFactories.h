// The kinds of SceneLoaderFactory that bring more than one loading screen, or one that isn't built in. No bundle is waited
// for longer than `patience`: then the change has the usual screen.
#pragma once

#include "app/scenes/SceneLoaderFactory.h"
#include "ui/bundles/AssetReference.h"

namespace game {

// Its loading screen lies in a bundle.
class CustomSceneLoaderFactory : public SceneLoaderFactory {
public:
    AssetReference sceneLoader;
    double patience = 2; // seconds

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<CustomSceneLoaderFactory>&);

private:
    Steplet create(Action<Ref<SceneLoader>> callback);
};

// Any of the pictures of BackgroundsList.
class RandomSceneLoaderFactory : public SceneLoaderFactory {
public:
    static constexpr const char* bundleName = "loadersvariants";

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<RandomSceneLoaderFactory>&);

private:
    static void setBackground(const Ref<SceneLoader>& loader);
};

// Its picture lies in a bundle, which is opened first.
class DarkModeSceneLoaderFactory : public SceneLoaderFactory {
public:
    PathAndBundleNamePair mainLoader; // the picture
    double patience = 2;              // seconds

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<DarkModeSceneLoaderFactory>&);

private:
    Steplet create(Action<Ref<SceneLoader>> callback);
    void setBackground(const Ref<SceneLoader>& loader) const;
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
