/*
 * Registers the vine under its element tag; its behaviour is Block's.
 */
#include "level/blocks/obstacles/IvyBlock.h"

namespace game {

DESCRIBE(IvyBlock) { d.base<Block>().tag(elementType, "ivyBlock"); }

}
