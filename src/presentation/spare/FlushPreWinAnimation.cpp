/*
 * Sends the movable blocks of the current sector off the board before the win is shown, behind an
 * optional wave. hideIngameParts() runs the base's hiding first, starts the wave, then gives each
 * block a pair of tweens whose delay grows with its row. A later call moves the whole grid far
 * away. The returned seconds cover the longer of the base's hiding and this show.
 */
#include "presentation/spare/FlushPreWinAnimation.h"

#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "level/board/InGameGrid.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(FlushPreWinAnimation) {
    d.base<BasePreWinAnimation>();
    d.field("totalTime", &FlushPreWinAnimation::totalTime);
    d.field("flushTime", &FlushPreWinAnimation::flushTime);
    d.field("startDelay", &FlushPreWinAnimation::startDelay);
    d.field("rowDelay", &FlushPreWinAnimation::rowDelay);
    d.field("dx", &FlushPreWinAnimation::dx);
    d.field("dy", &FlushPreWinAnimation::dy);
    d.field("curveX", &FlushPreWinAnimation::curveX);
    d.field("curveY", &FlushPreWinAnimation::curveY);
    d.field("wave", &FlushPreWinAnimation::wave);
}

double FlushPreWinAnimation::hideIngameParts() {
    double seconds = BasePreWinAnimation::hideIngameParts();
    showWave();
    auto grid = InGameGrid::live();
    if (!grid) return seconds;
    auto& sector = grid->currentSector();
    for (int column = 0; column < sector.width(); ++column) {
        bool isFirst = true;
        for (int row = 0; row < sector.height(); ++row) {
            auto position = sector.getCellPositionForced(column, row);
            if (!position || !position->block() || !position->block()->dynamic()) continue;
            // The first movable block of a column goes straight, the others by the parity of their
            // row. With blocks in rows 0 to 3 the sides are 0, -dx, dx, -dx. By default row 6
            // starts after 6 / 12 = 0.5 seconds.
            float side = std::exchange(isFirst, false) ? 0 : row % 2 ? -dx : dx;
            flush(position->block()->node(), side, startDelay + rowDelay * row);
        }
    }
    Tween::call(node(), flushTime, {this, [grid] { grid->node()->setPosition({0, 10000, 0}); }}).realTime();
    // With the default totalTime this is at least 3 seconds, even if the base needs less.
    return std::max(seconds, totalTime * 2);
}

void FlushPreWinAnimation::showWave() {
    if (!wave) return;
    // The wave is centred on the camera but put at depth 0, not at the camera's own depth.
    Vec3 place = Camera::main()->node()->position();
    auto copy = instantiate(wave);
    copy->setPosition({place.x, place.y, 0});
    copy->setActive(true);
    auto animator = copy->inChildren<Animator>();
    // A wave without an animator stays where it was put, and the sound is left out.
    if (!animator) return;
    animator->setTrigger("hide");
    AudioManager::instance()->soundController().play("ingameWaveFlush");
}

void FlushPreWinAnimation::flush(const Ref<SceneNode>& block, float side, double delay) {
    // Tweens still running on the block would compete with the new ones for its position, so they
    // end before the start is read.
    Tween::cancelAll(block);
    Vec3 from = block->position();
    Tween::moveX(block, from.x + side, flushTime).delay(delay).ease(curveX).realTime();
    Tween::moveY(block, from.y + dy, flushTime).delay(delay).ease(curveY).realTime();
}

}
