/*
 * Registers members of BlockTweenParams under text names, on top of the Assetlet base. Each name
 * is the member's with a capital first letter. Whatever looks a field up by name depends on the
 * string, so a member can be renamed alone, but a string can't.
 */
#include "level/params/BlockTweenParams.h"

namespace game {

DESCRIBE(BlockTweenParams) {
    d.base<Assetlet>();
    d.field("OnFellTimeFirstFall", &BlockTweenParams::onFellTimeFirstFall);
    d.field("OnFellDeltaFirstFallScaleX", &BlockTweenParams::onFellDeltaFirstFallScaleX);
    d.field("OnFellDeltaFirstFallScaleY", &BlockTweenParams::onFellDeltaFirstFallScaleY);
    d.field("OnFellDeltaFirstFallPosition", &BlockTweenParams::onFellDeltaFirstFallPosition);
    d.field("OnFellDeltaFirstFallPositionCurve", &BlockTweenParams::onFellDeltaFirstFallPositionCurve);
    // Up and down each have a time and two curves, while the three deltas are registered just
    // once.
    d.field("OnFellTimeUp", &BlockTweenParams::onFellTimeUp);
    d.field("OnFellDeltaPosition", &BlockTweenParams::onFellDeltaPosition);
    d.field("OnFellPositionCurveUp", &BlockTweenParams::onFellPositionCurveUp);
    d.field("OnFellDeltaScaleX", &BlockTweenParams::onFellDeltaScaleX);
    d.field("OnFellDeltaScaleY", &BlockTweenParams::onFellDeltaScaleY);
    d.field("OnFellScaleCurveUp", &BlockTweenParams::onFellScaleCurveUp);
    d.field("OnFellTimeDown", &BlockTweenParams::onFellTimeDown);
    d.field("OnFellPositionCurveDown", &BlockTweenParams::onFellPositionCurveDown);
    d.field("OnFellScaleCurveDown", &BlockTweenParams::onFellScaleCurveDown);
}

}
