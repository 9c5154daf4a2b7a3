/*
 * Changes a person's position and heading frame by frame, in a steplet for a walk and in a tween
 * for a turn. walk() gets tiles from the field, and mainDriverSteplet() smooths them into a route
 * and advances along it until arrive() tidies up and calls back; where a turn is enough,
 * rotateWithAnim() takes over. Starting either one flushes what ran before. The targets and the
 * flag kept meanwhile let forceComplete() jump to the end.
 */
#include "lobby/objects/IsoAliveDriver.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/base/Maths.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/characters/DollView.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

namespace {

constexpr const char *walkBool = "walk", *runBool = "run";

// In tiles' edges, without the turn at its end.
double wayOnPicture(const ComputableRoute& route) {
    auto world = Scenes::find<IsoWorld>();
    if (!world) return route.totalLength();
    auto at = [&](float t) { return world->toScreen(Vec3(route.eval(t).position, 0)); };
    // The curve is measured as 100 straight pieces from the start to lastTurn(), on the screen.
    constexpr int pieces = 100;
    double way = 0;
    for (int i = 0; i < pieces; i++)
        way +=
            distance(at(route.lastTurn() * float(i) / pieces), at(route.lastTurn() * float(i + 1) / pieces));
    return way / world->tileSize;
}

}

IsoAliveDriver::IsoAliveDriver(IsoAlive& person) : person_(&person) {}

void IsoAliveDriver::setHeading(float angle) {
    if (person_->rotatableBody && !std::isnan(angle)) person_->rotatableBody->setLocalEuler({0, angle, 0});
}

void IsoAliveDriver::setPosition(Vec2 tiles) {
    if (auto iso = person_->isoObject()) iso->setPosition(Vec3(tiles, iso->position().z));
}

void IsoAliveDriver::setBool(const std::string& name, bool value) {
    auto rig = person_->currentAnimRig();
    // The name is empty when a walk has no special flag.
    if (rig && !name.empty()) rig->setBool(name, value);
}

void IsoAliveDriver::plan(TileLight target, float finalAngle) {
    // Has to come first, as it clears both fields set below. With them set, forceComplete() can
    // jump to the target though no walk has begun.
    flush();
    currentTarget_ = target;
    moveTargetAngle_ = finalAngle;
}

void IsoAliveDriver::walk(TileLight target, std::string specialBool, std::optional<float> finalAngle,
                          Action<> onComplete) {
    flush();
    if (finalAngle && std::isnan(*finalAngle)) finalAngle.reset(); // they may look where they like
    auto field = S::di<IsoFieldController>();
    auto start = field ? field->tiles().findNearest(person_->isoPosition()) : std::nullopt;
    RouteBuilder::Route tiles;
    if (start) tiles = field->routeBuilder().buildRoute(*person_->isoObject(), *start, target);
    // With a final angle, a turn is enough if there is no route or just one tile. A single tile
    // without an angle is still walked, to the tile's own coordinates.
    if (tiles.empty() || (tiles.size() == 1 && finalAngle)) {
        if (finalAngle) return rotateWithAnim(*finalAngle, std::move(onComplete));
        DebugConsole::log(person_->name + " finds no way");
        // Kept in turn_, where flush() can still cancel the callback.
        turn_ = Tween::call({}, 0, std::move(onComplete)).realTime();
        return;
    }
    onComplete_ = std::move(onComplete);
    currentTarget_ = tiles.back();
    // This and the angle are set before the steplet starts, which reads them for its speed and its
    // route.
    currentSpecialBool_ = std::move(specialBool);
    moveTargetAngle_ = finalAngle;
    std::vector<Vec2> route;
    for (TileLight tile : tiles) route.emplace_back(float(tile.x), float(tile.y));
    walkSteplet_ = StepletRunner::instance()->runSteplet(mainDriverSteplet(std::move(route)));
}

Steplet IsoAliveDriver::mainDriverSteplet(std::vector<Vec2> tiles) {
    float delta = person_->rotationDelta;
    auto routeAngle = [delta](float heading) { return delta + heading; };
    // The third argument is the way covered in the time of a turn on the spot: with the defaults
    // 0.5 * 4 / 3, about 0.67 tiles, or 1.67 when running.
    ComputableRoute route(tiles, person_->isoPosition(),
                          person_->halfStepAnimDuration * currentSpeed() / person_->turnDuration,
                          routeAngle(person_->heading()),
                          moveTargetAngle_ ? std::optional(routeAngle(*moveTargetAngle_)) : std::nullopt);
    if (auto rig = person_->currentAnimRig())
        if (auto doll = rig->node()->get<DollView>()) doll->setWay(wayOnPicture(route));
    setBool(currentSpecialBool_, true);
    setBool(walkBool, true);
    for (float t = 0; person_;) {
        // t is the share of the route done. At speed 4 and turnDuration 3 they make 1.33 tiles a
        // second, so 8 tiles take 6 seconds. The speed is asked for in each frame, so
        // isFastForward takes effect in mid-walk.
        t += currentSpeed() * float(Time::delta()) / person_->turnDuration / route.totalLength();
        // The negated test also holds for NaN, which 0 / 0 gives on a route without length, so
        // such a walk ends, too.
        if (!(t <= 1)) co_return arrive(tiles.back());
        auto [position, tangent] = route.eval(t);
        setPosition(position);
        // With a delta of 45 the tangent (1, 0) gives heading 45, and (0, 1) gives -45. A tangent
        // near zero has no direction, so the old heading stays.
        if (tangent.length() > 1e-4f) setHeading(delta - toDegrees(std::atan2(tangent.y, tangent.x)));
        co_yield nullptr;
    }
}

void IsoAliveDriver::arrive(Vec2 place) {
    setPosition(place);
    if (moveTargetAngle_) setHeading(*moveTargetAngle_);
    setBool(walkBool, false);
    setBool(std::exchange(currentSpecialBool_, ""), false);
    walkSteplet_ = {};
    currentTarget_.reset();
    // Called last and taken out first: the callback may start a new walk, whose state the lines
    // above would otherwise wipe.
    std::exchange(onComplete_, {})();
}

float IsoAliveDriver::currentSpeed() {
    bool isRunning = currentSpecialBool_ == runBool || (isFastForward && currentSpecialBool_.empty());
    // Asking for the speed also switches the animator to running. As a walk asks in each frame, a
    // body that came in on the way gets the flag, too.
    if (isRunning)
        if (auto rig = person_->currentAnimRig(); rig && !rig->animator->getBool(runBool))
            rig->animator->setBool(runBool, true);
    return isRunning ? person_->runSpeed : person_->baseSpeed;
}

void IsoAliveDriver::rotateWithAnim(float angle, Action<> onComplete) {
    flush();
    float from = person_->heading(), way = deltaAngle(from, angle);
    if (isForceCompleting || std::abs(way) < 0.01f) {
        setHeading(angle);
        return onComplete();
    }
    rotateTargetAngle_ = angle;
    turn_ = Tween::value(person_->node(), 0, way, person_->halfStepAnimDuration,
                         {this, [this, from](float turned) { setHeading(from + turned); }})
                .onComplete({this, [this, onComplete] {
                                 // Forgotten before the callback, which may begin another turn
                                 // with a target of its own.
                                 rotateTargetAngle_.reset();
                                 onComplete();
                             }});
}

void IsoAliveDriver::forceComplete() {
    if (currentTarget_) setPosition({float(currentTarget_->x), float(currentTarget_->y)});
    if (auto angle = rotateTargetAngle_ ? rotateTargetAngle_ : moveTargetAngle_) setHeading(*angle);
    if (isWalking()) {
        // The flags go off before flush(), which forgets the name of the special one.
        setBool(walkBool, false);
        setBool(currentSpecialBool_, false);
    }
    flush();
}

// Leaves position, heading and the animator's flags as they are.
void IsoAliveDriver::flush() {
    turn_.cancel();
    if (walkSteplet_) std::exchange(walkSteplet_, {}).stop();
    currentTarget_.reset();
    moveTargetAngle_.reset();
    rotateTargetAngle_.reset();
    currentSpecialBool_.clear();
}

}
