#include "level/params/CollapseTweenParams.h"

namespace game {

DESCRIBE(CollapseTweenParams) {
    d.base<Assetlet>();
    d.field("collapseDelay", &CollapseTweenParams::collapseDelay);
    d.field("collapseResetTime", &CollapseTweenParams::collapseResetTime);
    d.field("fallingTime", &CollapseTweenParams::fallingTime);
    d.field("fallingStartCurve", &CollapseTweenParams::fallingStartCurve);
    d.field("fallingLinearCurve", &CollapseTweenParams::fallingLinearCurve);
    d.field("fallingStartWayTime", &CollapseTweenParams::fallingStartWayTime);
    d.field("fallingStartDelay", &CollapseTweenParams::fallingStartDelay);
    d.field("fallingDelay", &CollapseTweenParams::fallingDelay);
    d.field("racingTime", &CollapseTweenParams::racingTime);
    d.field("racingCurve", &CollapseTweenParams::racingCurve);
    d.field("timeBetweenGenerations", &CollapseTweenParams::timeBetweenGenerations);
    d.field("generatorsStepsToFastFall", &CollapseTweenParams::generatorsStepsToFastFall);
    d.field("timeToCountFastGeneration", &CollapseTweenParams::timeToCountFastGeneration);
    d.field("generatorsStepsToFastFallStep", &CollapseTweenParams::generatorsStepsToFastFallStep);
}

}
