/*
 * Keeps a ready flag that a caller sets from outside. A real change raises onBlockDataChanged,
 * while a new model simply resets the flag.
 */
#include "level/blocks/obstacles/PlagueEmitterBlock.h"

namespace game {

DESCRIBE(PlagueEmitterBlock) {
    d.base<Block>().implements<ICountdown>().tag(elementType, "damage on near burst block/bv_plagueEmitter");
}

void PlagueEmitterBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    isReady_ = false;
}

void PlagueEmitterBlock::setReady(bool isReady) {
    if (std::exchange(isReady_, isReady) != isReady) onBlockDataChanged();
}

}
