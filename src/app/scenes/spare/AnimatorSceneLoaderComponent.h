// Loading screens that show and hide themselves with an animator.
#pragma once

#include "app/scenes/SceneLoaderComponent.h"

namespace game {

// Its clips may call LoadScene and Destroy of the loader.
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
