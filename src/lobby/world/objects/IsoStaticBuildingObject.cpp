/*
 * Runs the waiting time of one building, from startBuilding to completeBuilding. Each frame
 * derives the progress from the clock and passes it to the animator and the bark. When time runs
 * out or is rushed, the final state is entered once: a bark then waits for a tap, and without one
 * the object is told of completion directly. isBuilding_ and isFinal_ guard these steps against
 * running twice.
 */
#include "lobby/world/objects/IsoStaticBuildingObject.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/objects/IsoStaticBuildBark.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(IsoStaticBuildingObject) {
    d.base<Scriptlet>();
    d.field("celebration", &IsoStaticBuildingObject::celebration);
    d.field("animator", &IsoStaticBuildingObject::animator);
}

void IsoStaticBuildingObject::startBuilding(Ref<IsoStaticObject> object, int64_t startTimeStamp,
                                            int buildDuration, Ref<IsoStaticBuildBark> bark) {
    if (std::exchange(isBuilding_, true)) return;
    object_ = std::move(object);
    bark_ = std::move(bark);
    startedAt_ = startTimeStamp;
    duration_ = buildDuration;
    node()->setActive(true);
    if (bark_) bark_->init(this);
    // The bark is already initialised here, because a building whose time has passed shows its
    // complete icon at once, without the appear trigger or the sound.
    if (secondsLeft() <= 0) return showFinalState();
    constexpr int64_t fresh = 2; // seconds; an older one was there before
    if (TimeUtils::getUnixTimeStamp() - startedAt_ < fresh) tell("appear");
    AudioManager::instance()->soundController().play("BuildAnything");
    onFrame();
}

// With the clock set back it never takes longer than from the beginning.
double IsoStaticBuildingObject::secondsLeft() const {
    // Started at 100 for 60 seconds, it has 30 left at 130. At a clock of 90 the sum is 70, cut to
    // 60.
    int64_t left = startedAt_ + duration_ - TimeUtils::getUnixTimeStamp();
    return isFinal_ ? 0 : double(std::clamp<int64_t>(left, 0, duration_));
}

void IsoStaticBuildingObject::onFrame() {
    if (!isBuilding_ || isFinal_) return;
    if (secondsLeft() <= 0) return showFinalState();
    // With 15 of 60 seconds left the progress is 0.75. A duration of 0 never gets here, as no time
    // is left then.
    float progress = 1 - float(secondsLeft()) / float(duration_);
    if (animator && animator->has("progress")) animator->setFloat("progress", progress);
    if (bark_) bark_->setProgress(progress, int(secondsLeft()));
}

void IsoStaticBuildingObject::tell(const char* trigger) {
    if (animator && animator->has(trigger)) animator->setTrigger(trigger);
}

void IsoStaticBuildingObject::showFinalState() {
    if (std::exchange(isFinal_, true)) return;
    tell("toFinal");
    if (bark_)
        bark_->showCompleteIcon();
    else
        object_->onBuildCompleted();
}

// Before the final state a tap offers the rush; after it, the tap is what completes the building.
void IsoStaticBuildingObject::onBarkClicked() {
    if (!isBuilding_) return;
    if (!isFinal_) return showRushPopup();
    AudioManager::instance()->soundController().play("AcceptButtonClick");
    if (celebration) destroy(instantiateAt(celebration, object_->focusTransform()->position()), 3);
    object_->onBuildCompleted();
}

void IsoStaticBuildingObject::showRushPopup() { S::di<IsoFieldController>()->showRushPopup(object_->name); }
void IsoStaticBuildingObject::rush() { showFinalState(); }

// Only the first call after a start does anything; it also stops the sound begun in startBuilding.
void IsoStaticBuildingObject::completeBuilding() {
    if (!std::exchange(isBuilding_, false)) return;
    AudioManager::instance()->soundController().stop("BuildAnything");
    if (bark_) destroy(bark_->node());
    destroy(node());
}

}
