/*
 * Runs the lesson as one steplet, teach(), which waits in turn for the field, the person, the
 * camera and the player's presses. Between these waits it asks isOver(), so that an event in the
 * lobby or the opened panel ends it early. The outcome of a press is kept in click_, which
 * followPress() fills and followPresses() judges. A stored preference records that the hint
 * needn't come again; it is written on some endings only, so an interrupted lesson can be offered
 * later.
 */
#include "lobby/select/SelectUIChangeTutorial.h"

#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/base/Awaited.h"
#include "engine/device/Input.h"
#include "engine/draw/Colliders.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "lobby/camera/CameraController.h"
#include "lobby/characters/IIslandIdleManager.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "lobby/objects/IsoFieldController.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(SelectUIChangeTutorial) {
    d.base<Scriptlet>();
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
    d.field("patience", &SelectUIChangeTutorial::patience);
}

void SelectUIChangeTutorial::onCreate() {
    SceneComponentProvider::registerComponent<SelectUIChangeTutorial>(this);
    subscribe<ImageSelectShown>({this, &SelectUIChangeTutorial::onSelectUIShown});
}

bool SelectUIChangeTutorial::canBeShown() const {
    auto prefs = D::i<PersistentPrefsManager>();
    // Without the preferences the answer is no; an empty value means that nothing has been
    // remembered yet.
    return prefs && prefs->get(wasShownPref).empty();
}

void SelectUIChangeTutorial::tell(const std::string& step) const {
    notify(SelectUITutorialBaseEvent{
        .event = step, .target = tutorialTarget, .clickTarget = tutorialClickTarget});
}

void SelectUIChangeTutorial::startTutorial() {
    // A second call during a running lesson changes nothing.
    if (!lesson_.isRunning()) lesson_ = startSteplet(teach());
}

Steplet SelectUIChangeTutorial::teach() {
    tell("start");
    isDone_ = false;
    auto field = S::di<IsoFieldController>();
    while (!field->isInitialized()) co_yield nullptr;
    // Both names must be found, and the thing to press must accept a hold, or the lesson ends
    // before anything moves. If the target is a group, its first member is taken, and so on down
    // to a single thing, which gives the camera and the finger one point to aim at.
    Ref<IsoFieldObject> target = field->getIsoFieldObjectByName(tutorialTarget);
    auto pressed = field->getIsoFieldObjectByName(tutorialClickTarget);
    if (!target || !pressed || !pressed->isInteractableByHold()) co_return;
    auto person = field->objects().find(characterName);
    if (person != field->objects().end() && person->second.as<IsoAlive>())
        co_yield bring(person->second.as<IsoAlive>());
    while (auto group = target.as<CompositeIsoStaticObject>()) target = group->groupObjects.at(0);
    // Bringing the person and moving the camera both take time, so the question is asked again
    // after each.
    if (isOver()) co_return;
    co_yield lookAt(target->focusTransform());
    if (isOver()) co_return;
    showHint(*target->focusTransform());
    co_yield followPresses();
    hideHint();
}

Steplet SelectUIChangeTutorial::lookAt(Ref<SceneNode> target) {
    auto camera = S::di<CameraController>();
    // The camera may refuse at first, so the request is repeated each frame until it is accepted;
    // only then is there an arrival to wait for.
    Awaited<> arrival;
    while (!camera->tryFocusOnObjectSmooth(target, {.choseFastest = false, .onFocused = arrival}))
        co_yield nullptr;
    co_yield arrival;
}

Steplet SelectUIChangeTutorial::bring(Ref<IsoAlive> person) {
    auto camera = S::di<CameraController>();
    auto idles = S::di<IIslandIdleManager>();
    // The person is marked busy until the arrival, so that the idle manager can leave them to this
    // lesson. Each step below waits for the one before: first the camera is there, then it
    // follows, then the person is sent to the tile.
    if (idles) idles->markBusy(characterName, true);
    co_yield lookAt(person->focusTransform());
    camera->tryFollowObject(person->focusTransform());
    tell("cameraFocusedOnCharacter");
    Awaited<> arrival;
    S::di<IsoFieldController>()->commitActionSequence(
        IsoActionSequence::createTeleportToTileActionSequence(characterName, posX, posY, direction), {},
        arrival);
    co_yield arrival;
    tell("characterCloseEnough");
    camera->stopFollowing();
    if (idles) idles->markFree(characterName);
}

// The finger on the thing, the words beside it, on the side that has more room.
void SelectUIChangeTutorial::showHint(const SceneNode& target) {
    constexpr float halfThing = 170, margin = 20;
    auto finger = arrow->node();
    finger->setPosition(CameraExtension::getPosition(*finger, target));
    // The finger's resting place is where the tween ends; it starts 14 to the right and 22 below.
    arrow->to = finger->localPosition();
    arrow->from = arrow->to + Vec3(14, -22);
    finger->setActive(true);
    // Half sizes, as positions count from the middle. With half.x 640, sheet.x 150 and the finger
    // at x 200, the side is -1 and the bubble goes to 200 - (170 + 150) = -120. The clamp, here at
    // 470 either way, keeps the whole bubble on the screen with its margin.
    Vec2 half = node()->get<UiRect>()->size() / 2, sheet = blob->get<UiRect>()->size() / 2;
    float side = arrow->to.x > 0 ? -1 : 1, most = half.x - sheet.x - margin;
    blob->setLocalPosition({std::clamp(arrow->to.x + side * (halfThing + sheet.x), -most, most),
                            std::clamp(arrow->to.y, sheet.y + margin - half.y, half.y - sheet.y - margin)});
    blob->setActive(true);
    mainTweener->playForward();
    tell("blobShown");
}

// Any touch takes the hint away, but one on the thing that was too short: that one is told so. Where something else came
// before, it will be shown once more.
Steplet SelectUIChangeTutorial::followPresses() {
    double until = Time::real() + patience;
    while (!isOver()) {
        co_yield nullptr;
        // Waiting in vain counts as having seen the hint.
        if (Time::real() > until) co_return remember();
        if (!Input::isDown()) continue;
        co_yield followPress();
        // A press that missed the thing or slid off it ends the lesson. One that stayed on it
        // changes the words and starts the waiting time anew; if the panel opened meanwhile,
        // isDone_ is set and the loop ends.
        if (!click_.clickHitTarget || click_.clickSwipedOutOfTarget) co_return remember();
        tutorialLabel->text = Localization::get(secondBlobText);
        until = Time::real() + patience;
    }
}

void SelectUIChangeTutorial::remember() {
    if (auto prefs = D::i<PersistentPrefsManager>()) prefs->set(wasShownPref, "1");
}

// Somebody speaks, a window opens, or the player has done it.
bool SelectUIChangeTutorial::isOver() const {
    auto lobby = S::di<ILobbyCycleController>();
    return isDone_ || (lobby && lobby->isSomethingHappening());
}

bool SelectUIChangeTutorial::isOnTarget(Vec2 point) const {
    auto hits = Colliders::at(point);
    // Only the first hit counts, so a thing covered by another isn't pressed. The name is compared
    // at the topmost parent, so any part of a group will do.
    auto object = hits.empty() ? nullptr : hits[0]->node()->get<AbstractIsoStaticObject>();
    return object && object->topParent()->name == tutorialClickTarget;
}

Steplet SelectUIChangeTutorial::followPress() {
    auto ground = [](Vec2 pointer) {
        return S::di<CameraController>()->playerCamera()->screenToWorld(pointer).xy();
    };
    Vec2 pressedAt = Input::pointer(), start = ground(pressedAt);
    double since = Time::real();
    click_ = {.target = tutorialTarget,
              .clickTarget = tutorialClickTarget,
              .clickStartPosX = start.x,
              .clickStartPosY = start.y,
              .clickHitTarget = isOnTarget(start)};
    while (Input::isDown() && !isOver()) {
        Vec2 point = ground(Input::pointer());
        click_.clickEndPosX = point.x;
        click_.clickEndPosY = point.y;
        // The greatest distance is kept, not the last: a finger that strays 30 and comes back
        // still reports 30. In the same way, having once left the target stays true after a
        // return.
        click_.clickMaxScreenDeviation =
            std::max(click_.clickMaxScreenDeviation, distance(Input::pointer(), pressedAt));
        click_.clickMaxWorldDeviation = std::max(click_.clickMaxWorldDeviation, distance(point, start));
        click_.clickSwipedOutOfTarget |= click_.clickHitTarget && !isOnTarget(point);
        co_yield nullptr;
    }
    click_.clickDuration = float(Time::real() - since);
    notify(click_);
}

// Whoever opens the panel by themselves knows how.
void SelectUIChangeTutorial::onSelectUIShown(const ImageSelectShown& event) {
    // Ends a lesson that is running, too. A panel opened for building doesn't show that the player
    // knows the long press, so it isn't remembered.
    isDone_ = true;
    if (!event.isBuild) remember();
}

void SelectUIChangeTutorial::hideHint() {
    // The bubble stays active while it moves out; the finger goes at once, and with it isWaiting()
    // becomes false.
    mainTweener->playReverse();
    arrow->node()->setActive(false);
    tell("end");
}

}
