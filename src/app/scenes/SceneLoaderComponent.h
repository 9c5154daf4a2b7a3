// Shows and hides the loading screen on whose node it sits.
#pragma once

#include "app/scenes/SceneLoader.h"
#include "engine/motion/Animator.h"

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

// With an animator, whose clips may call LoadScene and Destroy of the loader.
class AnimatorSceneLoaderComponent : public SceneLoaderComponent {
public:
    bool enableShowAnim = false, enableHideAnim = false; // without the latter the loader ends at once
    std::string showTrigger, hideTrigger;

    void playSoundEvent(std::string eventName);

    static void describe(Describe<AnimatorSceneLoaderComponent>&);

protected:
    void onInited() override;
    void onSceneLoadingCompleted() override;
};

class SoundAnimatorSceneLoaderComponent : public AnimatorSceneLoaderComponent {
public:
    void playSound(std::string soundEventType); // "closing" or "opening"
    static void describe(Describe<SoundAnimatorSceneLoaderComponent>&);
};

// Plays states of an animator by their names. What hides the loader has to call its Destroy.
class AnimationSceneLoaderComponent : public SceneLoaderComponent {
public:
    bool enableShowAnim = false, enableHideAnim = false;
    std::string showAnim, hideAnim;

    static void describe(Describe<AnimationSceneLoaderComponent>&);

protected:
    void onInited() override;
    void onSceneLoadingCompleted() override;
};

}
