/*
 * Registers the ink under its element tag; its behaviour is Block's.
 */
#include "level/blocks/obstacles/PlagueBlock.h"

namespace game {

DESCRIBE(PlagueBlock) { d.base<Block>().tag(elementType, "damage on near burst block/bv_plague"); }

}
