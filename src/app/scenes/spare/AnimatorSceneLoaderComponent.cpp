/*
 * Lets an animator on the loader's node do the showing and hiding. onInited starts the show part
 * and onSceneLoadingCompleted the hide part, each only if its flag is set; one kind sets triggers,
 * the other plays states by name. Once a hide animation has started, nothing here ends the loader:
 * that is left to the animation. The sound methods are registered by name, so that clips can call
 * them.
 */
#include "app/scenes/spare/AnimatorSceneLoaderComponent.h"

#include "engine/motion/Animator.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AnimatorSceneLoaderComponent) {
    d.base<SceneLoaderComponent>();
    d.field("enableShowAnim", &AnimatorSceneLoaderComponent::enableShowAnim);
    d.field("showTrigger", &AnimatorSceneLoaderComponent::showTrigger);
    d.field("enableHideAnim", &AnimatorSceneLoaderComponent::enableHideAnim);
    d.field("hideTrigger", &AnimatorSceneLoaderComponent::hideTrigger);
    d.call("PlaySoundEvent", &AnimatorSceneLoaderComponent::playSoundEvent);
}
DESCRIBE(SoundAnimatorSceneLoaderComponent) {
    d.base<AnimatorSceneLoaderComponent>();
    d.call("playSound", &SoundAnimatorSceneLoaderComponent::playSound);
}
DESCRIBE(AnimationSceneLoaderComponent) {
    d.base<SceneLoaderComponent>();
    d.field("enableShowAnim", &AnimationSceneLoaderComponent::enableShowAnim);
    d.field("showAnim", &AnimationSceneLoaderComponent::showAnim);
    d.field("enableHideAnim", &AnimationSceneLoaderComponent::enableHideAnim);
    d.field("hideAnim", &AnimationSceneLoaderComponent::hideAnim);
}

void AnimatorSceneLoaderComponent::onInited() {
    if (enableShowAnim) node()->get<Animator>()->setTrigger(showTrigger);
}

void AnimatorSceneLoaderComponent::onSceneLoadingCompleted() {
    // With the flag off no hide clip is started that could end the loader, so it is ended
    // directly.
    if (enableHideAnim)
        node()->get<Animator>()->setTrigger(hideTrigger);
    else
        sceneLoader_->destroy();
}

void AnimatorSceneLoaderComponent::playSoundEvent(std::string eventName) {
    AudioManager::instance()->soundController().play(eventName, node()->position());
}

void SoundAnimatorSceneLoaderComponent::playSound(std::string soundEventType) {
    // Other texts match neither line and play nothing.
    if (soundEventType == "closing") playSoundEvent("curtainClose");
    if (soundEventType == "opening") playSoundEvent("curtainOpen");
}

void AnimationSceneLoaderComponent::onInited() {
    if (enableShowAnim) node()->get<Animator>()->play(showAnim);
}

void AnimationSceneLoaderComponent::onSceneLoadingCompleted() {
    if (enableHideAnim) node()->get<Animator>()->play(hideAnim);
}

}
