/*
 * Turns the views of a rule into blocks made by the factory, leaving out those that it doesn't
 * give.
 */
#include "level/generation/BlockGenerationRule.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(BlockGenerationRule) {
    d.field("views", &BlockGenerationRule::views);
    d.field("colouredViews", &BlockGenerationRule::colouredViews);
}

BlockList BlockGenerationRule::createBlocks(const BlockList& context) const {
    auto& bank = InGameGrid::live()->blockBank();
    auto factory = S::di<BlockFactoryController>();
    BlockList blocks;
    auto add = [&](const std::shared_ptr<BlockModel>& model) {
        if (auto block = factory->createBlock(model)) blocks.push_back(block);
    };
    for (auto& view : views) add(bank.getModelByView(view));
    // The stack is searched in its order, and the first block with a model of equal link bits
    // decides. At most one coloured block is added, and without a match only the plain ones come.
    for (auto& block : context)
        for (auto& view : colouredViews)
            if (auto model = bank.getModelByView(view);
                block && model && model->linkBit == block->linkBit()) {
                add(model);
                return blocks;
            }
    return blocks;
}

}
