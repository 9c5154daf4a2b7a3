// Does one change of scene, and carries what the player sees meanwhile. A SceneLoaderFactory makes it, SceneLoaderManager
// says what to load. It goes to the scene "tmp", which frees the old one, and from there to the target.
#pragma once

#include "core/registry/Service.h"
#include "core/util/IAwaitable.h"
#include "engine/base/Lock.h"
#include "engine/ui/Image.h"

namespace game {

class SceneLoader : public Scriptlet {
public:
    static constexpr const char* tmpSceneName = "tmp";
    static constexpr double longestHold = 20; // seconds; then the scene is shown as it is

    bool loadSceneAfterInit = true;    // false: whoever shows the screen calls loadScene()
    bool destroyAfterLoadScene = true; // false: whoever hides it calls destroy()
    Ref<Image> background, overriddenBackground;

    // In their order.
    Event<Ref<SceneLoader>> backgroundNeeded; // the picture is about to be shown
    Event<Ref<SceneLoader>> inited, sceneLoadingBegan, tmpSceneLoadingBegan, tmpSceneLoaded, sceneReadyToShow,
        sceneLoadingCompleted, destroyed;

    void init(const std::string& sceneName, bool isShowHint, Service<IAwaitable> waitForSync);
    void loadScene();
    // Asks the owners to remove it; while it is held, as soon as it isn't any more.
    void destroy();

    // The lobby's if the target couldn't be loaded.
    const std::string& sceneName() const { return sceneName_; }
    const std::string& prevSceneName() const { return prevSceneName_; }
    bool isShowHint() const { return isShowHint_; }
    bool hasFailed() const { return hasFailed_; } // not even the lobby is there
    bool isHold() const { return isHold_; }
    void setHold(bool isHold);

    virtual void setBackground(Ref<Sprite> sprite);
    virtual void overrideBackground(Ref<Sprite> sprite); // only where the screen has a second picture

    void onCreate() override;
    static void describe(Describe<SceneLoader>&);

protected:
    virtual Steplet beforeDestroy() { co_return; }
    // Both set hasFailed_.
    virtual Steplet getSceneLoadOperation();
    virtual Steplet getTmpSceneLoadOperation();
    Steplet loadBuiltIn(std::string name);
    void redirect(std::string sceneName) { sceneName_ = std::move(sceneName); } // to another target

    bool hasFailed_ = false;

private:
    Steplet load();
    Steplet loadTarget();
    Steplet run(Steplet operation);

    std::string sceneName_, prevSceneName_;
    bool isShowHint_ = false, isHold_ = false, isDestroyAsked_ = false;
    Service<IAwaitable> waitForSync_;
    Lock rotation_;
};

// Changes between the parts of one scene, see SceneContext.
class SceneContextSceneLoader : public SceneLoader {
public:
    static void describe(Describe<SceneContextSceneLoader>&);

protected:
    Steplet getSceneLoadOperation() override;
    Steplet getTmpSceneLoadOperation() override { co_return; }
};

}
