#include "lobby/objects/IsoStaticBuildingObject.h"

#include "core/ports/Reminders.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/draw/IsoObject.h"
#include "engine/motion/Tween.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(IsoStaticBuildingObject::BuildingMimicParams) {
    using T = IsoStaticBuildingObject::BuildingMimicParams;
    d.field("spriteRenderer", &T::spriteRenderer);
    d.field("isoObjectName", &T::isoObjectName);
    d.field("useBuildingState", &T::useBuildingState);
}
DESCRIBE(IsoStaticBuildingObject) {
    d.base<Scriptlet>();
    d.field("celebration", &IsoStaticBuildingObject::celebration);
    d.field("animator", &IsoStaticBuildingObject::animator);
    d.field("isProlonged", &IsoStaticBuildingObject::isProlonged);
    d.field("unpassable", &IsoStaticBuildingObject::unpassable);
    d.field("oldStateAlpha", &IsoStaticBuildingObject::oldStateAlpha);
    d.field("playBuildSound", &IsoStaticBuildingObject::playBuildSound);
    d.field("playDoCompleteSound", &IsoStaticBuildingObject::playDoCompleteSound);
    d.field("mimics", &IsoStaticBuildingObject::mimics);
    d.call("DoComplete", &IsoStaticBuildingObject::doComplete);
}

void IsoStaticBuildingObject::startBuilding(Ref<IsoStaticObject> object, int64_t startTimeStamp,
                                            int buildDuration, Ref<IsoStaticBuildBark> bark) {
    if (std::exchange(isBuilding_, true)) return;
    object_ = std::move(object);
    bark_ = std::move(bark);
    startedAt_ = startTimeStamp;
    duration_ = buildDuration;
    appear();
    if (bark_) bark_->init(this);
    if (!duration_ && animator) return tell("appear"); // which ends it
    if (secondsLeft() <= 0) return showFinalState();
    remind();
    constexpr int64_t fresh = 2; // seconds; an older one was there before
    bool isNew = TimeUtils::getUnixTimeStamp() - startedAt_ < fresh;
    if (animator && isProlonged) {
        animator->setFloat("speedMod", 1 / float(duration_));
        if (!isNew) animator->play("mainState", 0, 1 - secondsLeft() / duration_);
    }
    if (isNew) tell("appear");
    if (playBuildSound) AudioManager::instance()->soundController().play("BuildAnything");
    onFrame();
}

// It wears the looks that it borrows, and takes its tiles.
void IsoStaticBuildingObject::appear() {
    node()->setActive(true);
    auto field = S::di<IsoFieldController>();
    for (auto& [renderer, isoObjectName, useBuildingState] : mimics) {
        auto thing = field->getIsoFieldObjectByName(isoObjectName).as<AbstractIsoStaticObject>();
        int state = !thing ? -1 : useBuildingState ? thing->buildingStateInd() : thing->currentStateInd();
        if (state >= 0) renderer->sprite = thing->stateList()[size_t(state)].mainSprite();
    }
    if (!unpassable) return;
    for (auto& part : node()->allInChildren<IsoObject>(Inactive::Include)) {
        field->tiles().place(*part);
        Rect place(part->position().xy(), part->size.xy());
        for (auto& person : field->isoAlives()) {
            if (!person || !person->isCharacterEnabled() || !place.contains(person->isoPosition())) continue;
            person->hardCancel();
            person->stepAside();
        }
    }
}

void IsoStaticBuildingObject::onDestroy() {
    auto field = unpassable ? S::di<IsoFieldController>() : nullptr;
    if (!field) return;
    for (auto& part : node()->allInChildren<IsoObject>(Inactive::Include)) field->tiles().free(*part);
}

void IsoStaticBuildingObject::startCompositeBuilding(Ref<CompositeIsoStaticObject> composite) {
    composite_ = std::move(composite);
    appear();
    tell("appear");
    if (playBuildSound) AudioManager::instance()->soundController().play("BuildAnything");
}

void IsoStaticBuildingObject::doComplete() {
    if (composite_) {
        composite_->startGroupObjectsBuilding();
        AudioManager::instance()->soundController().stop("BuildAnything");
        destroy(node());
    } else if (object_) {
        object_->onBuildCompleted();
    }
}

double IsoStaticBuildingObject::secondsLeft() const {
    int64_t left = startedAt_ + duration_ - TimeUtils::getUnixTimeStamp();
    return isFinal_ ? 0 : double(std::clamp<int64_t>(left, 0, duration_));
}

void IsoStaticBuildingObject::onFrame() {
    if (!isBuilding_ || isFinal_) return;
    startedAt_ = std::min(startedAt_, TimeUtils::getUnixTimeStamp()); // the clock may have been set back
    if (secondsLeft() <= 0) return showFinalState();
    float progress = 1 - float(secondsLeft()) / float(duration_);
    showProgress(progress);
    if (bark_) bark_->setProgress(progress, int(secondsLeft()));
}

void IsoStaticBuildingObject::showProgress(float progress) {
    if (animator && animator->has("progress")) animator->setFloat("progress", progress);
}

void IsoStaticBuildingObject::tell(const char* trigger) {
    if (animator && animator->has(trigger)) animator->setTrigger(trigger);
}

// Whoever doesn't watch hears when it is finished.
void IsoStaticBuildingObject::remind() {
    int state = object_->buildingStateInd();
    notificationId_ = state < 0 ? 0 : object_->stateList()[size_t(state)].notificationId;
    if (notificationId_ > 0) Reminders::plan(notificationId_, int64_t(secondsLeft()));
}

void IsoStaticBuildingObject::showFinalState() {
    if (std::exchange(isFinal_, true)) return;
    if (notificationId_ > 0) Reminders::cancel(notificationId_);
    showProgress(1);
    tell("toFinal");
    if (bark_)
        bark_->showCompleteIcon();
    else
        object_->onBuildCompleted();
}

void IsoStaticBuildingObject::onBarkClicked() {
    if (!isBuilding_) return;
    if (!isFinal_) return showRushPopup();
    if (playDoCompleteSound) AudioManager::instance()->soundController().play("AcceptButtonClick");
    if (celebration) destroy(instantiateAt(celebration, object_->focusTransform()->position()), 3);
    doComplete();
}

void IsoStaticBuildingObject::showRushPopup() { S::di<IsoFieldController>()->showRushPopup(object_->name); }

// What was paid for opens by itself, as soon as the tick was seen.
void IsoStaticBuildingObject::rush() {
    constexpr double tickIsSeen = 0.6;
    showFinalState();
    if (bark_) Tween::call(node(), tickIsSeen, {this, &IsoStaticBuildingObject::onBarkClicked});
}

void IsoStaticBuildingObject::completeBuilding() {
    if (!std::exchange(isBuilding_, false)) return;
    if (!isFinal_ && notificationId_ > 0) Reminders::cancel(notificationId_); // it was finished elsewhere
    AudioManager::instance()->soundController().stop("BuildAnything");
    if (bark_) destroy(bark_->node());
    destroy(node());
}

}
