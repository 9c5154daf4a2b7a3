#include "lobby/world/objects/IsoStaticBuildingObject.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/draw/Particles.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/objects/IsoStaticBuildBark.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(IsoStaticBuildingObject) {
    d.base<Scriptlet>();
    d.field("celebration", &IsoStaticBuildingObject::celebration);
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
    if (secondsLeft() <= 0) return showFinalState();
    AudioManager::instance()->soundController().play("BuildAnything");
    onFrame();
}

// With the clock set back it never takes longer than from the beginning.
double IsoStaticBuildingObject::secondsLeft() const {
    int64_t left = startedAt_ + duration_ - TimeUtils::getUnixTimeStamp();
    return isFinal_ ? 0 : double(std::clamp<int64_t>(left, 0, duration_));
}

void IsoStaticBuildingObject::onFrame() {
    if (!isBuilding_ || isFinal_) return;
    if (secondsLeft() <= 0) return showFinalState();
    if (bark_) bark_->setProgress(1 - float(secondsLeft()) / float(duration_), int(secondsLeft()));
}

void IsoStaticBuildingObject::showFinalState() {
    if (std::exchange(isFinal_, true)) return;
    if (bark_)
        bark_->showCompleteIcon();
    else
        object_->onBuildCompleted();
}

void IsoStaticBuildingObject::onBarkClicked() {
    if (!isBuilding_) return;
    if (!isFinal_) return showRushPopup();
    AudioManager::instance()->soundController().play("AcceptButtonClick");
    if (celebration) {
        celebration->setParent(nullptr);
        for (auto& particles : celebration->allInChildren<Particles>()) particles->play();
        destroy(celebration, 3);
    }
    object_->onBuildCompleted();
}

void IsoStaticBuildingObject::showRushPopup() { S::di<IsoFieldController>()->showRushPopup(object_->name); }
void IsoStaticBuildingObject::rush() { showFinalState(); }

void IsoStaticBuildingObject::completeBuilding() {
    if (!std::exchange(isBuilding_, false)) return;
    AudioManager::instance()->soundController().stop("BuildAnything");
    if (bark_) destroy(bark_->node());
    destroy(node());
}

}
