/*
 * Takes over the description of the base Asset and adds no field of its own.
 */
#include "engine/assets/Assetlet.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Assetlet) { d.base<Asset>(); }

}
