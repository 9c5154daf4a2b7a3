/*
 * Registers the lamp under its element tag; its behaviour is Block's.
 */
#include "level/blocks/obstacles/ConductTargetBlock.h"

namespace game {

DESCRIBE(ConductTargetBlock) { d.base<Block>().tag(elementType, "unShufflableBlock/conductTargetBlockView"); }

}
