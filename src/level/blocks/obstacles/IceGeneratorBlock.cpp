/*
 * Takes its model through CompositeBlock and clears freezes, so listeners have to subscribe after
 * the model is set.
 */
#include "level/blocks/obstacles/IceGeneratorBlock.h"

namespace game {

DESCRIBE(IceGeneratorBlock) {
    d.base<CompositeBlock>().tag(elementType, "iceGeneratorBlock/iceGeneratorBlockView");
}

void IceGeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    CompositeBlock::setBlockModel(std::move(model));
    freezes.clear();
}

}
