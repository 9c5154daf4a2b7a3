/*
 * Moves one picture along a curve to its destination and scales it to fit there. Two tweens drive
 * it with the same delay and length: resize() sets the scale, move() the position, and the end of
 * the second calls land(). The end of the curve is worked out anew at each step, so a moving
 * destination is followed, and move() calls take() again when the destination goes away. What has
 * no destination fades, yet still reports its landing.
 */
#include "goods/views/FlyingReward.h"

#include "core/steplets/StepletRunner.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiRect.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(FlyingReward) { d.base<Scriptlet>(); }

void FlyingReward::fly(Way way, Action<> landed) {
    // Comes first, since registered(), place() and take() read way_.
    way_ = std::move(way);
    landed_ = std::move(landed);
    startSize_ = node()->localScale().x;
    // Without a canvas top_ keeps its huge default, and the bow has no upper limit.
    if (auto canvas = node()->inParents<Canvas>()) {
        auto screen = canvas->rootCanvas()->node();
        float edge = screen->get<UiRect>()->rect().max().y;
        constexpr float half = 36; // of what is counted
        top_ = node()->parent()->toLocal(screen->toWorld({0, edge, 0})).y - half;
    }
    take(registered());
    auto run = [this](Easing easing, Action<float> each) {
        Tween tween = Tween::value(node(), 0, 1, way_.seconds, std::move(each));
        tween.delay(way_.delay).ease(std::move(easing));
        if (way_.isRealTime) tween.realTime();
        return tween;
    };
    run(way_.preset.scaleCurve, {this, &FlyingReward::resize});
    // Only this tween reports its end, so land() runs once for the two.
    run(way_.preset.flyCurve, {this, &FlyingReward::move}).onComplete({this, &FlyingReward::land});
}

Ref<FlyingRewardDestination> FlyingReward::registered() const {
    // A destination given with the path goes before the registered one, so no sign is lifted and
    // no counter frozen for it.
    if (way_.path.destination) return {};
    return FlyingRewardDestination::container()->getDestination(way_.destinationName);
}

// From here on it flies to this one.
void FlyingReward::take(const Ref<FlyingRewardDestination>& destination) {
    destination_ = destination;
    expected_ = destination ? destination->expecting.lock() : Lock();
    frozen_ = destination ? destination->freeze() : Lock();
    start_ = node()->localPosition();
    if (!place()) return;
    // Upwards or outwards, so that things don't leave the screen.
    Vec3 way = end() - start_;
    // For a way of (100, 0) side is -1, and aside() makes an upward bow of it.
    float side = (way.x > 0 ? 1.f : -1.f) * (std::abs(way.y) > std::abs(way.x) ? 1.f : -1.f);
    float unit = 1 / std::max(node()->parent()->scale().x, 1e-6f); // of the world
    // The deflection is converted to the parent's space, and short ways bend less: a length of 100
    // allows 40 at most.
    bend_ = side * std::min(way_.preset.deflection * unit, way.length() * 0.4f);
}

Ref<SceneNode> FlyingReward::place() const {
    if (way_.path.destination) return way_.path.destination;
    return destination_ ? destination_->transform() : nullptr;
}

// Needs a place() unless the fourth point is the end. Both take() and move() check for one before
// they get here.
Vec3 FlyingReward::end() const {
    bool isGiven = way_.path.points.size() >= 4 && way_.path.useOriginalDestination;
    Vec3 end = node()->parent()->toLocal(isGiven ? way_.path.points[3] : place()->position());
    return {end.x, end.y, start_.z};
}

// How far the way is bent, though never out of the screen.
Vec3 FlyingReward::aside(Vec3 way) const {
    Vec3 along = way.normalised(), aside = Vec3(along.y, -along.x, 0) * bend_;
    // The higher of the two inner curve points, before the bow is added. If the bow would rise
    // above top_ from there, it shrinks as a whole and keeps its direction.
    float height = start_.y + way.y * (way.y > 0 ? 2 / 3.f : 1 / 3.f), room = std::max(top_ - height, 0.f);
    return aside.y > room ? aside * (room / aside.y) : aside;
}

Vec3 FlyingReward::point(float share) const {
    Vec3 to = end(), way = to - start_;
    BezierPath path;
    if (way_.path.points.size() >= 4) {
        // The first given point isn't used: the curve starts at start_, so it also fits after a
        // change of destination on the way.
        auto given = [this](size_t i) { return node()->parent()->toLocal(way_.path.points[i]); };
        path.add(start_, given(1), given(2), to);
    } else {
        Vec3 aside = this->aside(way);
        path.add(start_, start_ + way * (2 / 3.f) + aside, start_ + way * (1 / 3.f) + aside, to);
    }
    return path.point(share);
}

void FlyingReward::move(float share) {
    if (isFading_) return;
    // Popups close with their counters, and those below them come back.
    bool isGone = !place() || (destination_ && !destination_->isActive());
    // A destination that is gone is replaced at any time, one that is merely no longer the
    // registered one only early on, before the picture is nearly there.
    if (isGone || (share < 0.4f && registered() != destination_)) {
        take(registered());
        startShare_ = share;
    }
    if (!place()) return fade();
    // Stretches what remains over the new way: after a change at 0.2, a share of 0.6 gives 0.4 /
    // 0.8, so half of it. The lower bound avoids a division by zero near the end.
    node()->setLocalPosition(point((share - startShare_) / std::max(1 - startShare_, 1e-3f)));
}

void FlyingReward::resize(float share) {
    auto place = this->place();
    auto its = place ? place->get<UiRect>() : nullptr, own = node()->get<UiRect>();
    if (!its || !own) return;
    float parent = node()->parent()->scale().x;
    float there = std::min(its->size().x, its->size().y) * place->scale().x / parent;
    // The longer side of the picture is fitted to the shorter side of the place. With scales of 1,
    // a place of 80 x 60, a picture of 120 x 100 and scaleTo 1 this gives 60 / 120 = 0.5.
    float size = way_.preset.scaleTo * there / std::max({own->size().x, own->size().y, 1.f});
    float now = startSize_ + (size - startSize_) * share;
    node()->setLocalScale({now, now, 1});
}

void FlyingReward::fade() {
    // From now on move() leaves the position alone and land() skips sound and counter.
    isFading_ = true;
    if (!node()->get<CanvasGroup>()) node()->add<CanvasGroup>();
    Tween::alpha(node(), 0, 0.3).realTime();
}

// A flight cut short before land() gives back its sign and its counter here.
void FlyingReward::onDestroy() {
    expected_.release();
    frozen_.release();
}

void FlyingReward::land() {
    if (!isFading_) {
        if (!way_.preset.landingSound.empty())
            AudioManager::instance()->soundController().play(way_.preset.landingSound);
        if (destination_) {
            destination_->land();
        } else if (auto place = this->place()) {
            if (auto counter = place->get<IResourceCounter>())
                counter->unfreeze();
            else if (auto piece = place->get<IAnimatableBehaviour>())
                piece->startAnimation("addResource");
        }
    }
    frozen_.release();
    node()->setActive(false);
    // A sign that came for it stays until its counter has been seen to count. One that counts nothing only hops.
    constexpr double counting = 1.1, hop = 0.2;
    bool isCounter = destination_ && destination_->node()->get<IResourceCounter>();
    // The call does nothing; its capture holds the sign's lock meanwhile. It must be moved out of
    // this object before landed_ runs, since that may end the whole flight and destroy this node.
    StepletRunner::immortalInstance()->delayedCall(
        [expected = std::make_shared<Lock>(std::move(expected_))] {}, isCounter ? counting : hop, true);
    // Last, for the same reason. The callback is taken out first, so it can't run twice.
    std::exchange(landed_, {})();
}

}
