/*
 * Stays idle until the first hit, then counts finished moves and recolours neighbours each time
 * the counter comes round. onDamage sets the flag, onMove tests it and advances the counter, and
 * drop swaps fitting blocks for new ones of createdView.
 */
#include "level/blocks/obstacles/SpillingBucketBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/generation/BlockSetter.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(SpillingBucketBlock) {
    d.base<Block>().implements<ICountdown>().tag(elementType, "bucketBlock/bv_bucket");
    d.field("createdView", &SpillingBucketBlock::createdView);
}

void SpillingBucketBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    auto& bucket = static_cast<const BucketBlockModel&>(*blockModel);
    moves_ = {bucket.period, bucket.startGenerationCounterValue + 1};
    isDamaged_ = false;
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &SpillingBucketBlock::onMove});
}

void SpillingBucketBlock::onDamage(bool) {
    isDamaged_ = true;
    onBlockDataChanged();
    Block::onDamage(false);
}

void SpillingBucketBlock::onMove() {
    // The order matters: next() comes last, so the counter moves on only when the block has been
    // hit, stands on the active sector and has a period above 0.
    if (isDamaged_ && moves_.period > 0 && cellPosition && cellPosition->isInActiveSector() && moves_.next())
        drop();
}

void SpillingBucketBlock::drop() {
    auto grid = InGameGrid::live();
    auto ids = targetBlocks.ids(*grid);
    auto created = grid->blockBank().getModelByView(createdView);
    int left = static_cast<const BucketBlockModel&>(*blockModel).dropCount;
    for (auto& place : grid->currentSector().getNeighbourCellPositions(*cellPosition)) {
        auto& block = place->block();
        // With a dropCount of 2 and five fitting neighbours, the first two in list order change.
        // Blocks that already have the created view don't use up the count, and if no model is
        // found for that view nothing changes.
        if (left <= 0 || !created || !block || block->isCollapsing() ||
            block->blockModel->view == createdView || !ids.contains(block->blockModel->id))
            continue;
        --left;
        BlockSetter{.removeOldBlocks = true, .silentDestroy = true}.setBlocks(
            {S::di<BlockFactoryController>()->createBlock(created)}, *place);
        place->block()->onGenerated();
    }
}

}
