// Shows and hides the loading screen on whose node it sits.
#pragma once

#include "app/scenes/SceneLoader.h"

namespace game {

class SceneLoaderComponent : public Scriptlet {
public:
    void onCreate() override;
    static void describe(Describe<SceneLoaderComponent>&);

protected:
    virtual void onInited() {}
    virtual void onSceneLoadingBegan() {}
    virtual void onSceneLoadingCompleted() {}

    Ref<SceneLoader> sceneLoader_;
};

// With the SceneCurtain. The scene changes once that has closed; when the loader has a picture, it is shown if the change
// takes long, or from the beginning.
class CurtainSceneLoaderComponent : public SceneLoaderComponent {
public:
    Ref<SceneNode> picture;
    double patience = 1; // seconds; 0: the picture covers everything already
    double fadeTime = 0.3;

    static void describe(Describe<CurtainSceneLoaderComponent>&);

protected:
    void onInited() override;
    void onSceneLoadingCompleted() override;

private:
    Steplet close();
    Steplet open();
};

}
