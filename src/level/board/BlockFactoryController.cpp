/*
 * Turns a model into a block that is ready to be placed. The first factory that serves the model
 * lends a block from its pool, the block takes its settings from the model, a view is hung under
 * it if one is wanted, and then listeners are told. A missing model or factory ends this early
 * with a null result.
 */
#include "level/board/BlockFactoryController.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(BlockFactory) {
    d.field("_blockType", &BlockFactory::blockType);
    d.field("views", &BlockFactory::views);
    d.field("block", &BlockFactory::block);
}
DESCRIBE(BlockFactoryController) {
    d.base<Scriptlet>();
    d.field("_blockFactories", &BlockFactoryController::blockFactories);
}

namespace {

// As the first match wins, a factory for certain views must stand before one of the same type that
// serves all.
bool serves(const BlockFactory& factory, const BlockModel& model) {
    return factory.blockType == model.type &&
           (factory.views.empty() || std::ranges::count(factory.views, model.view));
}

}

Ref<Block> BlockFactoryController::createBlock(const std::shared_ptr<const BlockModel>& model) {
    if (!model) {
        DebugConsole::log("Trying to create null model", LogType::Warning);
        return {};
    }
    auto factory = std::ranges::find_if(blockFactories, [&](auto& one) { return serves(one, *model); });
    if (factory == blockFactories.end()) {
        DebugConsole::log("blockFactoryMap has not " + model->type + "!", LogType::Error);
        return {};
    }
    // The pool is kept in the factory entry, so later blocks of this kind share it.
    if (!factory->pool) factory->pool = std::make_shared<ObjectPool>(factory->block, node());
    auto block = factory->pool->getObject<Block>(node());
    block->node()->setPosition({-1000, 0, 0});
    // Must come before the view is made: it sets the block's view to null, and a kind may replace
    // the model.
    block->setBlockModel(model);
    const std::string& look = block->blockModel->view; // some choose another one
    // A model without a view, or a scene without a view factory, still gives a usable block.
    if (auto views = look.empty() ? nullptr : S::di<IBlockViewFactory>()) {
        if (auto view = views->createBlockView(look)) {
            view->node()->setParent(block->node(), Keep::Local);
            view->node()->setLocalPosition({});
            view->node()->setLocalRotation({});
            view->node()->setLocalScale({1, 1, 1});
            // The view hangs in its final place under the block before it learns whom to follow.
            view->setModel(block);
        } else {
            DebugConsole::log("Unable to create view for " + look, LogType::Error);
        }
    }
    // Raised even if the view couldn't be made, so listeners can't count on one.
    onCreateBlockEvent.raise(block);
    return block;
}

int BlockFactoryController::busy() const {
    int busy = 0;
    // A factory that hasn't made a block yet has no pool and counts as 0.
    for (auto& factory : blockFactories) busy += factory.pool ? factory.pool->busy() : 0;
    return busy;
}

}
