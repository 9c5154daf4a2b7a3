#include "models/config/BoostOpenings.h"

namespace game {

DESCRIBE(BoostOpenings::Opening) {
    d.field("resource", &BoostOpenings::Opening::resource).tag("names", "resources");
    d.field("level", &BoostOpenings::Opening::level);
    d.field("parameter", &BoostOpenings::Opening::parameter);
}
DESCRIBE(BoostOpenings) {
    d.base<Assetlet>();
    d.field("boosts", &BoostOpenings::boosts);
}

void BoostOpenings::onLoaded() {
    for (Opening& one : boosts)
        if (one.resource.empty()) one.resource = one.parameter;
}

}
