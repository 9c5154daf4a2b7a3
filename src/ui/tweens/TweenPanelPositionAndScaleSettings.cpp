/*
 * Registers the settings for panels that slide and scale on their way in and out, each under a
 * text name; nothing is computed here. The names are separate strings, so renaming a member
 * doesn't rename its field.
 */
#include "ui/tweens/TweenPanelPositionAndScaleSettings.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(TweenPanelPositionAndScaleSettings) {
    using S = TweenPanelPositionAndScaleSettings;
    d.base<Assetlet>();
    d.field("forwardDuration", &S::forwardDuration);
    d.field("forwardDelay", &S::forwardDelay);
    d.field("reverseDuration", &S::reverseDuration);
    d.field("curveForward", &S::curveForward);
    d.field("positionCurveReverse", &S::positionCurveReverse);
    // Distances and scales differ by axis, while durations and curves serve both.
    d.field("horizontalDeltaMove", &S::horizontalDeltaMove);
    d.field("verticalDeltaMove", &S::verticalDeltaMove);
    d.field("verticalScaleFrom", &S::verticalScaleFrom);
    d.field("verticalScaleTo", &S::verticalScaleTo);
    d.field("horizontalScaleFrom", &S::horizontalScaleFrom);
    d.field("horizontalScaleTo", &S::horizontalScaleTo);
    // The scale has its own times and curves, so it may end before or after the move.
    d.field("forwardScaleDuration", &S::forwardScaleDuration);
    d.field("reverseScaleDuration", &S::reverseScaleDuration);
    d.field("forwardScaleCurve", &S::forwardScaleCurve);
    d.field("reverseScaleCurve", &S::reverseScaleCurve);
}

}
