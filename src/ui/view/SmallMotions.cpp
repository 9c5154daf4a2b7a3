/*
 * Moves, scales or switches off the node a component sits on, or the sprites it lists. Some act
 * once at the start, others in each frame. The drifting one runs two endless steplets side by
 * side, one for the place and one for the size, which share nothing but the source of chance.
 */
#include "ui/view/SmallMotions.h"

#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(InfinitRotation) {
    d.base<Scriptlet>();
    d.field("_rotationSpeed", &InfinitRotation::rotationSpeed);
    d.field("_rotationVector", &InfinitRotation::rotationVector);
}
DESCRIBE(OneScaler) {
    d.base<Scriptlet>();
    d.field("optimalScale", &OneScaler::optimalScale);
}
DESCRIBE(SpriteRenderersScaler) {
    d.base<Scriptlet>();
    d.field("renderers", &SpriteRenderersScaler::renderers);
    d.field("sizes", &SpriteRenderersScaler::sizes);
}
DESCRIBE(VFXDisabler) {
    d.base<Scriptlet>();
    d.field("minTargetFPS", &VFXDisabler::minTargetFPS);
}
DESCRIBE(RandomBehaviour) {
    d.base<Scriptlet>();
    d.field("moveSpeed", &RandomBehaviour::moveSpeed);
    d.field("moveDuration", &RandomBehaviour::moveDuration);
    d.field("reach", &RandomBehaviour::reach);
    d.field("scale", &RandomBehaviour::scale);
    d.field("scaleDuration", &RandomBehaviour::scaleDuration);
}

void InfinitRotation::onFrame() {
    Vec3 turn = rotationVector * float(rotationSpeed * Time::unscaledDelta());
    node()->setLocalRotation(node()->localRotation() * Quat::fromEuler(turn));
}

void OneScaler::onStart() {
    Vec3 now = node()->scale();
    node()->setLocalScale({optimalScale / now.x, optimalScale / now.y, optimalScale / now.z});
}

void SpriteRenderersScaler::onStart() {
    // The shorter list sets the end, so a renderer without a size stays as it is.
    for (size_t i = 0; i < std::min(renderers.size(), sizes.size()); ++i) {
        if (!renderers[i] || !renderers[i]->sprite) continue;
        Vec2 own = renderers[i]->sprite->size();
        Vec3 scale = renderers[i]->node()->localScale();
        // Works on top of the present scale: a sprite 200 wide with size 50 goes from scale 1 to
        // 0.25. A second run would shrink it again.
        renderers[i]->node()->setLocalScale(
            {scale.x * sizes[i].x / own.x, scale.y * sizes[i].y / own.y, scale.z});
    }
}

void VFXDisabler::onFrame() {
    double now = Time::unscaled();
    if (checkedAt_ < 0) checkedAt_ = now;
    ++frames_;
    if (now - checkedAt_ <= checkTime) return;
    double rate = frames_ / (now - checkedAt_);
    checkedAt_ = now;
    frames_ = 0;
    // The first full count only arms it, so slow frames while a scene begins don't matter. After
    // that, 600 frames in 30 seconds make a rate of 20, which is under 30 and switches the node
    // off.
    if (std::exchange(isArmed_, true) && rate <= minTargetFPS) node()->setActive(false);
}

void RandomBehaviour::onEnable() {
    node()->setLocalScale({1, 1, 1});
    startSomeRandomStuff();
}

void RandomBehaviour::startSomeRandomStuff() {
    startSteplet(move());
    startSteplet(breathe());
}

float RandomBehaviour::between(Vec2 range) { return chance_.range(range.x, range.y); }

// Durations must be above 0, as only the inner loop hands the frame back.
Steplet RandomBehaviour::move() {
    for (;;) {
        float angle = between({0, 2 * pi}), speed = between(moveSpeed);
        Vec3 way = Vec3(std::cos(angle), std::sin(angle), 0) * speed;
        // Having strayed (0.6, 0), a way of (0.2, 0.1) leads further out and is reversed, while
        // one that leads back stays. This is looked at only when a new way begins, so a drift may
        // end beyond the reach.
        if (strayed_.length() > reach && dot(strayed_, way) > 0) way = -way;
        for (double end = Time::now() + double(between(moveDuration)); Time::now() < end;) {
            Vec3 step = way * float(Time::delta());
            strayed_ = strayed_ + step;
            node()->setPosition(node()->position() + step);
            co_yield nullptr;
        }
    }
}

Steplet RandomBehaviour::breathe() {
    for (;;) {
        Vec3 more{between(scale), between(scale), between(scale)};
        double start = Time::now(), duration = double(between(scaleDuration));
        while (Time::now() - start < duration) {
            float share = float((Time::now() - start) / duration);
            // The share of `more` rises from 0 to 1 at half time and falls again: a quarter
            // through, 0.1 more gives a scale of 1.05.
            node()->setLocalScale(Vec3(1, 1, 1) + more * (1 - std::abs(2 * share - 1)));
            co_yield nullptr;
        }
        // The last frame seldom falls on the very end, so the rest is taken away here.
        node()->setLocalScale({1, 1, 1});
    }
}

}
