/*
 * Teaches the player to hold a thing of the island until the choice of its looks opens. The
 * steplet teach locks the lobby, may bring a person over, moves the camera and shows the hint.
 * From then on pointer events drive it: each press is measured, passed on to ObjectClicker if it
 * hits the target, and reported when it ends. Opening the choice removes the blocker, and closing
 * it marks the lesson as seen and frees everything held. isRunning_ spans all of this, click_ just
 * one press.
 */
#include "lobby/world/select/SelectUIChangeTutorial.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/device/Input.h"
#include "engine/draw/Colliders.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/flow/characters/IIslandIdleManager.h"
#include "lobby/world/objects/CompositeIsoStaticObject.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/objects/ObjectClicker.h"

namespace game {

DESCRIBE(SelectUIChangeTutorial) {
    d.base<Scriptlet>().implements<IPointer>();
    d.field("tutorialTarget", &SelectUIChangeTutorial::tutorialTarget);
    d.field("tutorialClickTarget", &SelectUIChangeTutorial::tutorialClickTarget);
    d.field("characterName", &SelectUIChangeTutorial::characterName);
    d.field("posX", &SelectUIChangeTutorial::posX);
    d.field("posY", &SelectUIChangeTutorial::posY);
    d.field("direction", &SelectUIChangeTutorial::direction);
    d.field("mainTweener", &SelectUIChangeTutorial::mainTweener);
    d.field("blob", &SelectUIChangeTutorial::blob);
    d.field("arrow", &SelectUIChangeTutorial::arrow);
    d.field("tutorialLabel", &SelectUIChangeTutorial::tutorialLabel);
    d.field("secondBlobText", &SelectUIChangeTutorial::secondBlobText);
    d.field("blocker", &SelectUIChangeTutorial::blocker);
}

void SelectUIChangeTutorial::onCreate() {
    SceneComponentProvider::registerComponent<SelectUIChangeTutorial>(this);
    subscribe<ImageSelectShown>({this, [this](const ImageSelectShown&) { onSelectUIShown(); }});
    subscribe<ImageSelectHidden>({this, [this](const ImageSelectHidden&) { onSelectUIHidden(); }});
}

// A missing prefs manager counts as no, since the lesson could not be remembered as seen.
bool SelectUIChangeTutorial::canBeShown() const {
    auto prefs = D::i<PersistentPrefsManager>();
    return prefs && prefs->get(wasShownPref).empty();
}

void SelectUIChangeTutorial::tell(const std::string& step) const {
    notify(SelectUITutorialBaseEvent{
        .event = step, .target = tutorialTarget, .clickTarget = tutorialClickTarget});
}

void SelectUIChangeTutorial::startTutorial() {
    // Both checks are needed: lesson_ covers the wait for the field before isRunning_ is set, and
    // isRunning_ covers the time after the steplet has ended with the hint showing.
    if (!lesson_.isRunning() && !isRunning_) lesson_ = startSteplet(teach());
}

Steplet SelectUIChangeTutorial::teach() {
    tell("start");
    auto field = S::di<IsoFieldController>();
    while (!field->isInitialized()) co_yield nullptr;
    Ref<IsoFieldObject> target = field->getIsoFieldObjectByName(tutorialTarget);
    auto pressed = field->getIsoFieldObjectByName(tutorialClickTarget);
    // This has to come before the blocker and the locks, so that leaving here has nothing to undo.
    if (!target || !pressed || !pressed->isInteractableByHold()) co_return;
    isRunning_ = true;
    blocker->setActive(true);
    // The locks are kept in locks_ and not in the steplet, because they must last beyond its end
    // until stopTutorial clears them.
    locks_.push_back(ILobbyCycleController::holdLobby());
    if (auto idles = S::di<IIslandIdleManager>()) locks_.push_back(idles->stopIdleManager());
    if (auto panel = D::i<UIPanelItemsController>()) locks_.push_back(panel->keepAway());
    locks_.push_back(S::di<CameraController>()->forbidCameraControl());
    auto person = field->objects().find(characterName);
    if (person != field->objects().end() && person->second.as<IsoAlive>())
        co_yield bring(person->second.as<IsoAlive>());
    while (auto group = target.as<CompositeIsoStaticObject>()) target = group->groupObjects.at(0);
    // A composite has been followed down its first members to a plain object by now, so the camera
    // goes to that part and not to the whole group.
    co_yield lookAt(target->focusTransform());
    showHint();
}

// The camera may refuse to start, so it is asked again after each yield until it accepts. The
// steplet then waits for onFocused, and its caller goes on only after arrival.
Steplet SelectUIChangeTutorial::lookAt(Ref<SceneNode> target) {
    auto camera = S::di<CameraController>();
    bool hasArrived = false;
    while (!camera->tryFocusOnObjectSmooth(
        target, {.choseFastest = false, .onFocused = {this, [&] { hasArrived = true; }}}))
        co_yield nullptr;
    while (!hasArrived) co_yield nullptr;
}

Steplet SelectUIChangeTutorial::bring(Ref<IsoAlive> person) {
    auto camera = S::di<CameraController>();
    // The person is marked busy before the camera sets off, and stays so until stopTutorial frees
    // them.
    if (auto idles = S::di<IIslandIdleManager>()) idles->markBusy(characterName, true);
    co_yield lookAt(person->focusTransform());
    camera->tryFollowObject(person->focusTransform());
    tell("cameraFocusedOnCharacter");
    bool isThere = false;
    S::di<IsoFieldController>()->commitActionSequence(
        IsoActionSequence::createTeleportToTileActionSequence(characterName, posX, posY, direction), {},
        {this, [&](const Ref<IsoAlive>&, const IsoActionSequence&) { isThere = true; }});
    while (!isThere) co_yield nullptr;
    tell("characterCloseEnough");
    camera->stopFollowing();
}

void SelectUIChangeTutorial::showHint() {
    blob->setActive(true);
    mainTweener->playForward();
    tell("blobShown");
    auto iso = S::di<IsoFieldController>()->getIsoFieldObjectByName(tutorialTarget)->isoObject();
    auto node = arrow->node();
    if (iso) {
        // The point is the middle of the top face: a thing of size (2, 2, 3) at (4, 6, 0) gives
        // (5, 7, 3). The arrow takes the screen place of it but keeps its own z.
        Vec3 top = iso->position() + Vec3(iso->size.x / 2, iso->size.y / 2, iso->size.z);
        node->setPosition(Vec3(Scenes::find<IsoWorld>()->toScreen(top), node->position().z));
    }
    constexpr float above = 40;
    // From a local height of 100 the arrow moves between 140 and 164.
    arrow->from = node->localPosition() + Vec3(0, above);
    arrow->to = arrow->from + Vec3(0, 24);
    node->setActive(true);
}

// Only the first hit counts. Its topmost parent is compared by name, so touching any part of a
// group counts as touching the group.
bool SelectUIChangeTutorial::isOnTarget(Vec2 point) const {
    auto hits = Colliders::at(point);
    auto object = hits.empty() ? nullptr : hits[0]->node()->get<AbstractIsoStaticObject>();
    return object && object->topParent()->name == tutorialClickTarget;
}

// A second finger is ignored while a press is being followed.
void SelectUIChangeTutorial::onDown(const PointerEvent&) {
    if (isRunning_ && !click_) startSteplet(followPress());
}

// Needs a press in click_. The end point is overwritten by each call while the deviations keep
// their largest value: a pointer that strayed 30 and came back to 5 still reports 30.
Vec2 SelectUIChangeTutorial::measurePress() {
    Vec2 point = S::di<CameraController>()->playerCamera()->screenToWorld(Input::pointer()).xy();
    click_->clickEndPosX = point.x;
    click_->clickEndPosY = point.y;
    float onScreen = distance(Input::pointer(), pressedAt_),
          inWorld = distance(point, {click_->clickStartPosX, click_->clickStartPosY});
    click_->clickMaxScreenDeviation = std::max(click_->clickMaxScreenDeviation, onScreen);
    click_->clickMaxWorldDeviation = std::max(click_->clickMaxWorldDeviation, inWorld);
    return point;
}

// The thing gets the press as if nothing lay over it.
Steplet SelectUIChangeTutorial::followPress() {
    auto clicker = S::di<ObjectClicker>();
    Vec2 start = S::di<CameraController>()->playerCamera()->screenToWorld(Input::pointer()).xy();
    click_ = SelectUITutorialUserClick{.target = tutorialTarget,
                                       .clickTarget = tutorialClickTarget,
                                       .clickStartPosX = start.x,
                                       .clickStartPosY = start.y};
    pressedAt_ = Input::pointer();
    pressedSince_ = Time::real();
    // Remembers whether the clicker got this press, so that onUp releases only what was pressed
    // here.
    wasPressed_ = isOnTarget(start);
    click_->clickHitTarget = wasPressed_;
    if (wasPressed_) {
        clicker->press(start);
        clicker->forceProgressBarActive(true);
    }
    // The loop has no end of its own: endPress empties click_, whether the finger was lifted or
    // the choice opened.
    while (click_) {
        Vec2 point = measurePress();
        // Leaving the target is final for this press. The clicker gets one last hold at the
        // outside point and none after it, even if the pointer returns.
        if (wasPressed_ && !click_->clickSwipedOutOfTarget) {
            click_->clickSwipedOutOfTarget = !isOnTarget(point);
            clicker->hold(point);
        }
        co_yield nullptr;
    }
}

// If the choice has opened during the press, click_ is already empty and the clicker gets no
// release from here. Otherwise a press that hit the target is released and the label moves on to
// the second text.
void SelectUIChangeTutorial::onUp(const PointerEvent&) {
    if (!click_) return;
    if (std::exchange(wasPressed_, false)) {
        S::di<ObjectClicker>()->release(measurePress());
        tutorialLabel->text = Localization::get(secondBlobText);
        arrow->node()->setActive(false);
    }
    endPress();
}

void SelectUIChangeTutorial::endPress() {
    if (!click_) return;
    measurePress();
    click_->clickDuration = float(Time::real() - pressedSince_);
    // click_ is emptied before listeners hear of the press, so none of them finds it still running
    // and it is reported once.
    notify(*std::exchange(click_, {}));
}

// The press ends here although the finger may still be down. The blocker goes so that the choice
// can be used, but isRunning_ and the locks stay until it is hidden.
void SelectUIChangeTutorial::onSelectUIShown() {
    if (!isRunning_) return;
    endPress();
    wasPressed_ = false;
    S::di<ObjectClicker>()->forceProgressBarActive(false);
    mainTweener->playReverse();
    arrow->node()->setActive(false);
    blocker->setActive(false);
}

void SelectUIChangeTutorial::onSelectUIHidden() {
    if (!isRunning_) return;
    tell("end");
    // The mark is set only at this point, so a lesson broken off earlier can be shown again.
    if (auto prefs = D::i<PersistentPrefsManager>()) prefs->set(wasShownPref, "1");
    stopTutorial();
}

void SelectUIChangeTutorial::stopTutorial() {
    isRunning_ = false;
    locks_.clear();
    blob->setActive(false);
    auto idles = S::di<IIslandIdleManager>();
    // The person is freed only if marked busy, as bring is skipped when no such person is on the
    // field.
    if (idles && idles->isCharacterBusy(characterName)) idles->markFree(characterName);
}

}
