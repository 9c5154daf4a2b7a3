/*
 * Turns the ids in the block's model into modifications when a life starts, and hands them to the
 * player together when it ends.
 */
#include "level/blocks/special/UDModificationApplyBlock.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "level/board/InGameGrid.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(UDModificationApplyBlock) { d.base<Block>().tag(elementType, "UDModificationApplyBlockModel"); }

void UDModificationApplyBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    // The pool reuses blocks, so the former life's rewards must go even when the return below is
    // taken.
    mods.clear();
    auto data = D::i<AbstractGEManager>();
    if (!data || !data->getModelManager()) return;
    // An id for which the model manager finds nothing is left out.
    for (int id : static_cast<const UdModificationApplyBlockModel&>(*blockModel).udModifications)
        if (auto modification = data->getModelManager()->getModel<UDModification>(id))
            mods.push_back(modification);
}

// While the board is built, blocks come and go until a good one is found.
void UDModificationApplyBlock::onDestroy(bool isSilent) {
    auto player = Player::data();
    // Block::destroySelf lets this run once per life, so one block can't pay out twice.
    if (InGameGrid::live()->isBuildComplete() && player && !mods.empty()) player->applyUDModifications(mods);
    Block::onDestroy(isSilent);
}

}
