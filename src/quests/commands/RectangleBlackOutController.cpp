/*
 * Runs the image's alpha up and down in steplets that share one fade. Each public method starts
 * one of them: darken may leave the screen dark, clear ends by destroying the node, and cycle is a
 * darkening followed by clear. A scene load destroys the node too, whatever is running.
 */
#include "quests/commands/RectangleBlackOutController.h"

#include "core/registry/SceneManagerExtended.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(RectangleBlackOutController) {
    d.base<Scriptlet>();
    d.field("selfImage", &RectangleBlackOutController::selfImage);
    d.field("minAlphaValue", &RectangleBlackOutController::minAlphaValue);
    d.field("maxAlphaValue", &RectangleBlackOutController::maxAlphaValue);
    d.field("forwardDuration", &RectangleBlackOutController::forwardDuration);
    d.field("reverseDuration", &RectangleBlackOutController::reverseDuration);
    d.field("delayBetweenPlay", &RectangleBlackOutController::delayBetweenPlay);
    d.field("instanceLifeTime", &RectangleBlackOutController::instanceLifeTime);
}

// It is gone with the scene in which it was shown.
void RectangleBlackOutController::onCreate() {
    listen(SceneManagerExtended::sceneLoadStarted, {this, &RectangleBlackOutController::remove});
}

void RectangleBlackOutController::remove() { destroy(node()); }

void RectangleBlackOutController::playForward(Action<> callback) {
    // Who passes a callback has to end the dark with playReverse. Without one it clears by itself:
    // with the default values after 0.3 + 0.15 + 0.3 = 0.75 seconds.
    float lifeTime = callback ? INFINITY : instanceLifeTime;
    startSteplet(darken(std::move(callback), lifeTime));
}
void RectangleBlackOutController::playReverse(Action<> callback, float delay) {
    startSteplet(clear(std::move(callback), delay));
}
void RectangleBlackOutController::playFullCycle(Action<> callback) {
    startSteplet(cycle(std::move(callback)));
}

Steplet RectangleBlackOutController::darken(Action<> callback, float lifeTime) {
    co_yield fade(maxAlphaValue, forwardDuration);
    callback();
    if (lifeTime == INFINITY) co_return;
    co_yield RealSeconds{lifeTime};
    co_yield clear({}, 0);
}

Steplet RectangleBlackOutController::clear(Action<> callback, float delay) {
    if (delay >= 0.01f) co_yield RealSeconds{delay};
    callback();
    co_yield fade(minAlphaValue, reverseDuration);
    destroy(node());
}

// With the default values it is dark at 0.3 seconds, the callback comes at 0.6, and the node goes
// at about 0.9.
Steplet RectangleBlackOutController::cycle(Action<> callback) {
    co_yield fade(maxAlphaValue, forwardDuration);
    co_yield RealSeconds{delayBetweenPlay};
    co_yield clear(std::move(callback), 0);
}

Steplet RectangleBlackOutController::fade(float alpha, float duration) {
    float from = selfImage->colour.a;
    for (double time = 0; time < duration; time += Time::unscaledDelta()) {
        selfImage->colour = selfImage->colour.withAlpha(lerp(from, alpha, float(time / duration)));
        co_yield nullptr;
    }
    // The loop ends short of the target, and with a duration of 0 it doesn't run at all.
    selfImage->colour = selfImage->colour.withAlpha(alpha);
}

}
