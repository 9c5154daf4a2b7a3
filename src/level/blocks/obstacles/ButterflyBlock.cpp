/*
 * Registers the block under its type and adds no behaviour to Block.
 */
#include "level/blocks/obstacles/ButterflyBlock.h"

namespace game {

DESCRIBE(ButterflyBlock) { d.base<Block>().tag(elementType, "butterflyBlock"); }

}
