/*
 * Describes FileAsset by its base alone; the bytes aren't a described field.
 */
#include "engine/assets/FileAsset.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(FileAsset) { d.base<Asset>(); }

}
