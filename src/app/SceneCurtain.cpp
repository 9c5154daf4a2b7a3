/*
 * Moves the hole between closed, 0, and open, 1, starting from where it stands, so a move can also
 * begin halfway. The node is active while it moves and while it is closed.
 */
#include "app/SceneCurtain.h"

#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SceneCurtain) {
    d.base<Scriptlet>();
    d.field("hole", &SceneCurtain::hole);
    d.field("seconds", &SceneCurtain::seconds);
}

Steplet SceneCurtain::move(float openness) {
    // Compared before the tween runs, since show() overwrites openness_ at each step.
    AudioManager::instance()->soundController().play(openness > openness_ ? "curtainOpen" : "curtainClose");
    node()->setActive(true);
    // Wide enough for the corners of every window.
    auto show = [this](float share) {
        constexpr float widest = 2200;
        openness_ = share;
        hole->setSizeDelta(Vec2(1, 1) * (widest * share));
    };
    Tween way = Tween::value(node(), openness_, openness, seconds, {this, show});
    way.ease(openness > openness_ ? Ease::InQuad : Ease::OutQuad).realTime();
    while (way.isRunning()) co_yield nullptr;
    if (openness == 1) node()->setActive(false);
}

}
