#include "app/scenes/SceneLoaderComponent.h"

#include "app/scenes/SceneCurtain.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SceneLoaderComponent) { d.base<Scriptlet>(); }
DESCRIBE(CurtainSceneLoaderComponent) {
    d.base<SceneLoaderComponent>();
    d.field("picture", &CurtainSceneLoaderComponent::picture);
    d.field("patience", &CurtainSceneLoaderComponent::patience);
    d.field("fadeTime", &CurtainSceneLoaderComponent::fadeTime);
}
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

void SceneLoaderComponent::onCreate() {
    sceneLoader_ = node()->get<SceneLoader>();
    sceneLoader_->inited.add({this, &SceneLoaderComponent::onInited});
    sceneLoader_->sceneLoadingBegan.add({this, &SceneLoaderComponent::onSceneLoadingBegan});
    sceneLoader_->sceneLoadingCompleted.add({this, &SceneLoaderComponent::onSceneLoadingCompleted});
}

void CurtainSceneLoaderComponent::onInited() { startSteplet(close()); }

Steplet CurtainSceneLoaderComponent::close() {
    auto curtain = SceneCurtain::instance();
    if (patience <= 0) {
        curtain->cover(picture);
        sceneLoader_->loadScene();
        co_return;
    }
    double since = Time::real();
    co_yield curtain->close();
    sceneLoader_->loadScene();
    co_yield RealSeconds{since + patience - Time::real()};
    if (!picture) co_return;
    sceneLoader_->backgroundNeeded.raise(sceneLoader_);
    curtain->cover(picture, fadeTime);
}

void CurtainSceneLoaderComponent::onSceneLoadingCompleted() {
    stopAllSteplets();
    startSteplet(open());
}

// What can be seen can be touched: the loader ends, and the lock with it, as the curtain begins to open.
Steplet CurtainSceneLoaderComponent::open() {
    auto curtain = SceneCurtain::instance();
    while (curtain->isFading()) co_yield nullptr;
    curtain->open();
    sceneLoader_->destroy();
}

void AnimatorSceneLoaderComponent::onInited() {
    if (enableShowAnim) node()->get<Animator>()->setTrigger(showTrigger);
}

void AnimatorSceneLoaderComponent::onSceneLoadingCompleted() {
    if (enableHideAnim)
        node()->get<Animator>()->setTrigger(hideTrigger);
    else
        sceneLoader_->destroy();
}

void AnimatorSceneLoaderComponent::playSoundEvent(std::string eventName) {
    AudioManager::instance()->soundController().play(eventName, node()->position());
}

void SoundAnimatorSceneLoaderComponent::playSound(std::string soundEventType) {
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
