/*
 * Moves this node along two curves around its place of rest, with one tween at a time. Requests
 * that overlap raise a common multiplier, by default 1, 1.25, 1.5 and at most 1.75.
 */
#include "presentation/board/GridShaker.h"

namespace game {

DESCRIBE(GridShaker) {
    d.base<Scriptlet>();
    d.field("multiplierAddition", &GridShaker::multiplierAddition);
    d.field("maxMultiplier", &GridShaker::maxMultiplier);
}

void GridShaker::shakeIt(const ShakeParams& params) {
    if (shaking_.isRunning()) {
        currentMultiplier_ = std::min(currentMultiplier_ + multiplierAddition, maxMultiplier);
        // One that would end before the running shake only adds strength.
        if (params.duration < shaking_.duration() - shaking_.elapsed()) return;
        shaking_.cancel();
    } else {
        currentMultiplier_ = 1;
        // Taken only while nothing shakes; during a shake the node is displaced, and the board
        // would drift.
        baseGridPosition_ = node()->localPosition();
    }
    currentParams_ = params;
    shaking_ = Tween::value(node(), 0, 1, params.duration, {this, &GridShaker::move});
}

void GridShaker::move(float share) {
    Vec3 way{currentParams_.xCurve(share), currentParams_.yCurve(share), 0};
    // The last step lands exactly on the place of rest, wherever the curves end.
    node()->setLocalPosition(share < 1 ? baseGridPosition_ + way * currentMultiplier_ : baseGridPosition_);
}

}
