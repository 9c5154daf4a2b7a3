#include "data/parameters/GameParametersVersion.h"

namespace game {

DESCRIBE(GameParametersVersion) {
    d.base<Assetlet>();
    d.field("Version", &GameParametersVersion::version);
}

}
