// The kinds of SceneLoaderFactory whose pictures lie in a bundle. Without it the change has the usual screen.
#pragma once

#include "app/scenes/SceneLoaderFactory.h"
#include "core/util/PathAndBundleNamePair.h"

namespace game {

// Any of the pictures of BackgroundsList.
class RandomSceneLoaderFactory : public SceneLoaderFactory {
public:
    static constexpr const char* bundleName = "loadersvariants";

    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<RandomSceneLoaderFactory>&);

private:
    static void setBackground(const Ref<SceneLoader>& loader);
};

// Opens the bundle first, and waits for it, but no longer than `patience`.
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

}
