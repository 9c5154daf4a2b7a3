/*
 * Describes the fields of the sign and does nothing else. The component doesn't choose between its
 * parts for in and out of range; that is left to the code that uses it.
 */
#include "dialogue/spare/VexelUISelectorElements.h"

namespace game {

DESCRIBE(VexelUISelectorElements) {
    using S = VexelUISelectorElements;
    d.base<Scriptlet>();
    d.field("mainGraphic", &S::mainGraphic);
    d.field("nameText", &S::nameText);
    d.field("useMessageText", &S::useMessageText);
    d.field("inRangeColor", &S::inRangeColor);
    d.field("outOfRangeColor", &S::outOfRangeColor);
    d.field("reticleInRange", &S::reticleInRange);
    d.field("reticleOutOfRange", &S::reticleOutOfRange);
    d.field("animationTransitions", &S::animationTransitions);
}

}
