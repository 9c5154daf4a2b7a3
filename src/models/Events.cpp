/*
 * Describes the fields of GoldChanged as "ResourceName" and "Delta".
 */
#include "models/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(GoldChanged) {
    d.field("ResourceName", &GoldChanged::resourceName);
    d.field("Delta", &GoldChanged::delta);
}

}
