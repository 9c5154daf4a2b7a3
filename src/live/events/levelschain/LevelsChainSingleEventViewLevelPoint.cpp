/*
 * Shows a point through one of two nodes, ahead or won, of which just one is active at a time.
 * show() switches at once, for what the player knows already; animate() does the same with a sound
 * and a jump in size.
 */
#include "live/events/levelschain/LevelsChainSingleEventViewLevelPoint.h"

#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LevelsChainSingleEventViewLevelPoint) {
    using P = LevelsChainSingleEventViewLevelPoint;
    d.base<Scriptlet>();
    d.field("ahead", &P::ahead);
    d.field("won", &P::won);
    d.field("button", &P::button);
    d.field("rewardPosition", &P::rewardPosition);
    d.field("rewardAside", &P::rewardAside);
    d.field("playerPosition", &P::playerPosition);
    d.field("sound", &P::sound).tag("names", "sounds");
}

void LevelsChainSingleEventViewLevelPoint::show(bool isWon) {
    ahead->setActive(!isWon);
    won->setActive(isWon);
}

void LevelsChainSingleEventViewLevelPoint::animate() {
    show(true);
    if (!sound.empty()) AudioManager::instance()->soundController().play(sound);
    // The node's own size is the goal, so a picture scaled to 0.5 grows from 0.3 back to 0.5,
    // going a little beyond it on the way.
    Vec3 size = won->localScale();
    Tween::scale(won, size, 0.5).from(size * 0.6f).ease(Ease::OutBack);
}

void LevelsChainSingleEventViewLevelPoint::setClickAction(Action<> action) {
    button->onClick.add(std::move(action));
}

}
