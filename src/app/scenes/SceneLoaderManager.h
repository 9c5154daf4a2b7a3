// Performs every change of scene, one at a time, behind a loading screen:
//
//   SceneLoaderManager::instance()->loadScene("Lobby");
//
// The player's fingers stay off the screen until the new scene can be seen. Between both lies the almost empty scene
// "tmp". A scene that can't be loaded leads to the lobby, with a notice.
#pragma once

#include "app/scenes/SceneLoaderFactory.h"
#include "core/settings/ScenesContainer.h"
#include "core/util/IAwaitable.h"
#include "engine/base/Lock.h"

namespace game {

// Of features that bring a loading screen of their own for certain scenes.
class ISceneLoaderProvider {
public:
    virtual ~ISceneLoaderProvider() = default;
    virtual Ref<SceneLoaderFactory> getSceneLoaderFactory(const std::string& sceneName) = 0;
};

class SceneLoaderManager : public Scriptlet {
public:
    Ref<SceneLoaderFactory> sceneLoaderFactory; // where nobody gives another one

    static Ref<SceneLoaderManager> instance();
    static const SceneDescription* activeScene(); // null when it isn't listed
    static SceneType activeSceneType();

    // `hint`: the loading screen may show one. `waitForSync` is waited for between the two scenes. Refused while
    // another change goes on.
    void loadScene(const std::string& sceneName, bool hint = false, Service<IAwaitable> waitForSync = {},
                   Ref<SceneLoaderFactory> factory = {});
    void reloadScene(Service<IAwaitable> waitForSync = {});
    bool isLoading() const { return isLoading_; }
    // During a change the target, from the moment on in which the old scene is gone.
    const std::string& currentSceneName() const { return currentSceneName_; }

    // Keeps the loading screen up after the new scene has loaded, until all who hold it have let go.
    void holdLoader();
    Steplet stopHoldingLoader(); // waits for the others, too

    void registerSceneLoaderProvider(Service<ISceneLoaderProvider> provider);
    void removeSceneLoaderProvider(const Service<ISceneLoaderProvider>& provider);

    // In their order. Those with two texts give the new scene's name and the old one's.
    Event<std::string> sceneLoadStart;
    Event<> sceneLoaderCreated;
    Event<std::string, std::string> tmpSceneLoadStart, tmpSceneLoaded;
    Event<> sceneReadyToShow, sceneLoaded;

    void onCreate() override;
    static void describe(Describe<SceneLoaderManager>&);

private:
    Ref<SceneLoaderFactory> factoryFor(const std::string& sceneName);
    void onCreated(Ref<SceneLoader> loader);
    void onTmpSceneLoaded();
    void onSceneReadyToShow();
    void onDestroyed();
    void onActiveSceneChanged();
    void end();
    Steplet askForLobby();

    std::string currentSceneName_;
    std::vector<Service<ISceneLoaderProvider>> providers_;
    Ref<SceneLoader> loader_;
    bool isLoading_ = false;
    int holds_ = 0;
    Lock screen_;
    struct {
        std::string sceneName;
        bool hint = false;
        Service<IAwaitable> waitForSync;
    } asked_;
};

}
