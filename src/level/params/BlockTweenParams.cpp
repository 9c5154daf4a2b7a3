#include "level/params/BlockTweenParams.h"

namespace game {

DESCRIBE(BlockTweenParams) {
    d.base<Assetlet>();
    d.field("OnFellTimeFirstFall", &BlockTweenParams::OnFellTimeFirstFall);
    d.field("OnFellDeltaFirstFallScaleX", &BlockTweenParams::OnFellDeltaFirstFallScaleX);
    d.field("OnFellDeltaFirstFallScaleY", &BlockTweenParams::OnFellDeltaFirstFallScaleY);
    d.field("OnFellDeltaFirstFallPosition", &BlockTweenParams::OnFellDeltaFirstFallPosition);
    d.field("OnFellDeltaFirstFallPositionCurve", &BlockTweenParams::OnFellDeltaFirstFallPositionCurve);
    d.field("OnFellTimeUp", &BlockTweenParams::OnFellTimeUp);
    d.field("OnFellDeltaPosition", &BlockTweenParams::OnFellDeltaPosition);
    d.field("OnFellPositionCurveUp", &BlockTweenParams::OnFellPositionCurveUp);
    d.field("OnFellDeltaScaleX", &BlockTweenParams::OnFellDeltaScaleX);
    d.field("OnFellDeltaScaleY", &BlockTweenParams::OnFellDeltaScaleY);
    d.field("OnFellScaleCurveUp", &BlockTweenParams::OnFellScaleCurveUp);
    d.field("OnFellTimeDown", &BlockTweenParams::OnFellTimeDown);
    d.field("OnFellPositionCurveDown", &BlockTweenParams::OnFellPositionCurveDown);
    d.field("OnFellScaleCurveDown", &BlockTweenParams::OnFellScaleCurveDown);
}

}
