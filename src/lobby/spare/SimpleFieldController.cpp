/*
 * Builds the dotted path from the curve at the start and again on each later buildPath.
 */
#include "lobby/spare/SimpleFieldController.h"

namespace game {

DESCRIBE(SimpleFieldController) {
    d.base<IsoFieldController>();
    d.field("curveKP", &SimpleFieldController::curveKP);
}

void SimpleFieldController::buildPath() {
    // The nodes are destroyed while path_ still leads to them. Without a curveKP the path ends up
    // empty.
    for (auto& dot : path_)
        if (dot.object) destroy(dot.object->node());
    path_.clear();
    if (curveKP) path_ = curveKP->buildCurve();
}

}
