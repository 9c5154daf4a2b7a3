/*
 * Describes a location as an asset with one more field, the reward product.
 */
#include "dialogue/database/Location.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Location) {
    d.base<Asset>().space("Parlivo");
    d.field("rewardProduct", &Location::rewardProduct);
}

}
