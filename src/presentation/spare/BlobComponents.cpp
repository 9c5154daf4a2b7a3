/*
 * Lets tweens, animators, clips, sounds and timers follow a bubble. The base finds the Blob on its
 * own node and passes the bubble's two display events to onBeginDisplay and onFinishDisplay, which
 * the other classes override. Most only react; the showing ones also report back through
 * onBlobShown, and the self-closing one hides or destroys the bubble.
 */
#include "presentation/spare/BlobComponents.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "ui/sound/SoundController.h"

namespace game {

DESCRIBE(BlobComponent) { d.base<Scriptlet>(); }
DESCRIBE(BlobShowingComponent) { d.base<BlobComponent>(); }
DESCRIBE(BlobTweenAnimComponent) {
    d.base<BlobShowingComponent>();
    d.field("showAnim", &BlobTweenAnimComponent::showAnim);
    d.field("hideAnim", &BlobTweenAnimComponent::hideAnim);
    d.field("reverseShowAnim", &BlobTweenAnimComponent::reverseShowAnim);
}
DESCRIBE(BlobAnimatorComponent) {
    d.base<BlobComponent>();
    d.field("showAnim", &BlobAnimatorComponent::showAnim);
    d.field("hideAnim", &BlobAnimatorComponent::hideAnim);
}
DESCRIBE(BlobAnimationComponent) {
    d.base<BlobComponent>();
    d.field("showAnimName", &BlobAnimationComponent::showAnimName);
    d.field("hideAnimName", &BlobAnimationComponent::hideAnimName);
}
DESCRIBE(BlobSoundComponent) {
    d.base<BlobComponent>();
    d.field("showSoundName", &BlobSoundComponent::showSoundName);
    d.field("hideSoundName", &BlobSoundComponent::hideSoundName);
}
DESCRIBE(AutoCloseBlobComponent) {
    d.base<BlobComponent>();
    d.field("hideDelay", &AutoCloseBlobComponent::hideDelay);
    d.field("destroyDelay", &AutoCloseBlobComponent::destroyDelay);
}
DESCRIBE(BlobChangeRotation) {
    d.base<BlobComponent>();
    // The keys differ from the members' names here, so renaming a member must leave its key alone.
    d.field("_landscape", &BlobChangeRotation::landscape);
    d.field("CommonElementsList", &BlobChangeRotation::commonElements);
    d.field("_landscapeTweenBg", &BlobChangeRotation::landscapeTweenBg);
}

void BlobComponent::onCreate() {
    // The Blob has to stand on this same node, as the next lines use it unchecked.
    blob_ = node()->get<Blob>();
    blob_->beginDisplayEvent.add({this, [this](const Ref<Blob>&) { onBeginDisplay(); }});
    blob_->finishDisplayEvent.add({this, [this](const Ref<Blob>&) { onFinishDisplay(); }});
}

void BlobTweenAnimComponent::onBeginDisplay() {
    // With no tween to wait for, the base reports the bubble as shown at once.
    if (!showAnim) return BlobShowingComponent::onBeginDisplay();
    showAnim->addOnFinished({blob(), &Blob::onBlobShown});
    showAnim->playForward();
}

void BlobTweenAnimComponent::onFinishDisplay() {
    // Going in reverse wins over hideAnim. If it is wanted but there is no showAnim, hideAnim
    // still gets its turn.
    if (reverseShowAnim && showAnim)
        showAnim->playReverse();
    else if (hideAnim)
        hideAnim->playForward();
}

void BlobAnimatorComponent::play(bool isWanted, const char* trigger) {
    // A node without an animator is passed over quietly.
    if (auto animator = node()->get<Animator>(); animator && isWanted) animator->setTrigger(trigger);
}

void BlobAnimationComponent::play(const std::string& clip) {
    if (auto player = node()->get<ClipPlayer>(); player && !clip.empty()) player->play(clip);
}

void BlobSoundComponent::play(const std::string& sound) {
    if (auto sounds = D::i<SoundController>(); sounds && !sound.empty())
        sounds->play(sound, node()->position());
}

void AutoCloseBlobComponent::onBeginDisplay() {
    // Both delays run from the start of the display, not one after the other: 3 and 4 hide the
    // bubble after 3 seconds and destroy it after 4. Real time keeps them independent of the
    // game's clock.
    if (hideDelay > 0) Tween::call(node(), hideDelay, {blob(), &Blob::hide}).realTime();
    if (destroyDelay > 0) Tween::call(node(), destroyDelay, {blob(), &Blob::destroySelf}).realTime();
}

void BlobChangeRotation::onCreate() {
    // Without this call blob_ stays null and onFinishDisplay is never reached.
    BlobComponent::onCreate();
    for (auto& element : commonElements) {
        // Partners are found by name. An empty entry, no landscape or no child of that name leaves
        // the element as it stands.
        auto model = element && landscape ? landscape->child(element->name) : nullptr;
        if (!model) continue;
        element->setLocalPosition(model->localPosition());
        element->setLocalRotation(model->localRotation());
        element->setLocalScale(model->localScale());
    }
}

}
