#include "models/config/BoostOpenings.h"

namespace game {

DESCRIBE(BoostOpenings::Opening) {
    d.field("resource", &BoostOpenings::Opening::resource);
    d.field("level", &BoostOpenings::Opening::level);
    d.field("parameter", &BoostOpenings::Opening::parameter);
}
DESCRIBE(BoostOpenings) {
    d.base<Assetlet>();
    d.field("boosts", &BoostOpenings::boosts);
}

}
