/*
 * Sends up to six coin copies, and the star if it is active, along curves to the counters, where
 * each landing calls unfreeze on its counter. start() moves the node out of the popup first, since
 * the flight has to outlive it; onFrame() then keeps the node last among its new siblings. The
 * tweens run in real time.
 */
#include "presentation/popups/RewardFlight.h"

#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(RewardFlight) {
    d.base<Scriptlet>();
    d.field("gold", &RewardFlight::gold);
    d.field("stars", &RewardFlight::stars);
}

void RewardFlight::start(const Ref<SceneNode>& coin, int coins, const Ref<SceneNode>& star) {
    isFlying_ = true;
    // Needs a parent and a grandparent.
    node()->setParent(node()->parent()->parent());
    for (int i = 0; i < std::min(mostCoins, coins); ++i) {
        auto copy = instantiate(coin, node());
        copy->setPosition(coin->position());
        fly(copy, gold, i * interval, "coin");
    }
    if (star->isActive()) {
        star->setParent(node());
        fly(star, stars, 0, "targetLanding");
    }
    constexpr double counting = 1.1; // of the counters, and a look at them
    // Waits 0.7 + 1.1 = 1.8 s. The sixth coin sets off at 5 * 0.07 = 0.35 s and lands at 1.05 s,
    // well before the fade.
    Tween::alpha(node(), 0, 0.2).delay(duration + counting).realTime().onComplete({this, [this] {
                                                                                       destroy(node());
                                                                                   }});
}

void RewardFlight::fly(const Ref<SceneNode>& thing, const Ref<TrackingResourceView>& to, double delay,
                       std::string sound) {
    Vec3 from = thing->position(), end = to->icon->position();
    Vec2 rise(0, 0.35f * (end - from).xy().length());
    // Over a distance of 100 the curve leaves 35 straight up and comes to the icon from 7 below
    // it.
    BezierPath path;
    path.add(from, from + rise, end - rise * 0.2f, end);
    float size = to->icon->get<UiRect>()->size().x / thing->get<UiRect>()->size().x;
    Tween::scale(thing, size, duration).delay(delay).ease(Ease::InQuad).realTime();
    Tween::bezier(thing, path, duration)
        .delay(delay)
        .ease(Ease::InOutSine)
        .realTime()
        .onComplete({this, [=] {
                         destroy(thing);
                         to->unfreeze();
                         AudioManager::instance()->soundController().play(sound);
                     }});
}

// Popups that open later come to lie above their neighbours.
void RewardFlight::onFrame() {
    if (isFlying_) node()->toLast();
}

}
