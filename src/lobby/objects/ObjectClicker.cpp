#include "lobby/objects/ObjectClicker.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/draw/Colliders.h"
#include "engine/scene/Time.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/states/IImageSelectUI.h"

namespace game {

DESCRIBE(ObjectClicker) {
    d.base<Scriptlet>();
    d.field("progressBar", &ObjectClicker::progressBar);
    d.field("progressBarShowDelay", &ObjectClicker::progressBarShowDelay);
    d.field("progressBarFillTime", &ObjectClicker::progressBarFillTime);
    d.field("baseClickMaxDuration", &ObjectClicker::baseClickMaxDuration);
}

void ObjectClicker::onCreate() { SceneComponentProvider::registerComponent<ObjectClicker>(this); }

void ObjectClicker::onStart() {
    auto camera = S::di<CameraController>();
    camera->onMouseButtonDown.add({this, &ObjectClicker::press});
    camera->onOneTouch.add({this, &ObjectClicker::hold});
    camera->onDetouch.add({this, &ObjectClicker::release});
    camera->onZoom.add({this, &ObjectClicker::cancel});
}

double ObjectClicker::pressedFor() const { return Time::unscaled() - pressedAt_; }

bool ObjectClicker::isStill(Vec3 point) const {
    return distance(point.xy(), point_) <= maxStationaryDeltaWorld &&
           distance(Input::pointer(), screenPoint_) <= maxStationaryDeltaScreen;
}

void ObjectClicker::press(Vec3 point) {
    auto dialogues = D::i<IDialogueController>();
    isPressed_ = !locks_.isLocked() && !(dialogues && dialogues->isConversationActive());
    if (!isPressed_) return;
    clicked_ = held_ = {};
    point_ = point.xy();
    screenPoint_ = Input::pointer();
    pressedAt_ = Time::unscaled();
    for (auto& hit : Colliders::at(point_)) {
        auto object = hit->node()->get<BaseIsoFieldObject>();
        if (!object) { // something lies over the rest
            isPressed_ = clicked_ || held_;
            break;
        }
        if (!clicked_ && object->isInteractableByClick()) clicked_ = object;
        if (!held_ && object->isInteractableByHold()) held_ = object;
    }
    if (clicked_) clicked_->onPress();
}

void ObjectClicker::hold(Vec3 point) {
    if (!isPressed_ || locks_.isLocked()) return;
    if (!isStill(point)) return cancel();
    if (held_) held_->onHold();
}

void ObjectClicker::release(Vec3 point) {
    if (!std::exchange(isPressed_, false) || locks_.isLocked()) return;
    auto clicked = clicked_, held = held_;
    bool isTap = pressedFor() <= baseClickMaxDuration, wasStill = isStill(point);
    cancel();
    if (!wasStill) return;
    if (isTap && clicked)
        clicked->onReleaseShort();
    else if (auto field = S::di<IsoFieldController>(); isTap && field)
        field->clickTileOrNothing(point.xy());
    else if (held && !isTap)
        held->onReleaseLong();
}

void ObjectClicker::cancel() {
    isPressed_ = false;
    clicked_ = held_ = {};
    showRing(isForced_);
}

void ObjectClicker::onHoldIsoStatic(Ref<IsoStaticObject> object) {
    double shownFor = pressedFor() - progressBarShowDelay;
    if (!object->isInteractableByHold() || shownFor < 0) return;
    if (shownFor >= progressBarFillTime) {
        isForced_ = false;
        cancel();
        return object->showImageSelectUI();
    }
    showRing(true);
    if (progressBar) progressBar->fillAmount = float(shownFor) / progressBarFillTime;
}

void ObjectClicker::showRing(bool isShown) {
    auto ring = progressBar ? progressBar->node()->parent() : nullptr;
    if (!ring || ring->isActive() == isShown) return;
    progressBar->fillAmount = 0;
    ring->setPosition(Vec3(point_, ring->position().z));
    ring->setActive(isShown);
}

void ObjectClicker::forceProgressBarActive(bool isForced) {
    auto panel = S::di<IImageSelectUI>();
    if (isForced && panel && panel->isActive()) return;
    isForced_ = isForced;
    if (isForced) showRing(true);
}

}
