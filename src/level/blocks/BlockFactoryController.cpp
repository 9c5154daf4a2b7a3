/*
 * Hands out blocks from pools, one pool for each class and not for each model, and takes them
 * back. The model's view decides the class, and the pool is built around an inactive blueprint
 * when that class is first needed. createBlock and Release must pair up, or the living count
 * drifts.
 */
#include "level/blocks/BlockFactoryController.h"

#include "level/blocks/BombBlock.h"

namespace game {

namespace {

const Type& classOf(const BlockModel& model) {
    return BombBlock::RadiusOf(model) ? Type::of<BombBlock>() : Type::of<Block>();
}

}

ScriptletPool<Block>& BlockFactoryController::poolOf(const BlockModel& model) {
    const Type& type = classOf(model);
    auto& pool = pools_[&type];
    if (!pool) {
        auto blueprint = SceneNode::create(type.name(), home_);
        blueprint->setActive(false);
        blueprint->add(type);
        pool = std::make_unique<ScriptletPool<Block>>(blueprint->get<Block>(), home_);
    }
    return *pool;
}

LifeRef<Block> BlockFactoryController::createBlock(const std::shared_ptr<const BlockModel>& model,
                                                   Ref<SceneNode> parent) {
    auto block = poolOf(*model).GetObject(parent);
    block->node()->setLocalPosition({});
    // Comes before the event, since starting a life may clear listeners: those that subscribe in
    // onCreateBlockEvent must stay.
    block->setBlockModel(model);
    block->node()->setActive(true);
    ++living_;
    onCreateBlockEvent.raise(block);
    return block;
}

void BlockFactoryController::Release(Block& block, bool isSilent) {
    // Listeners still find the block active, in its place and counted in Living().
    onDestroyBlockEvent.raise(&block, isSilent);
    --living_;
    block.node()->setActive(false);
    block.node()->setParent(home_, Keep::Local);
    // The pool is found again through the model, so a living block must not get a model that
    // belongs to another class.
    poolOf(*block.blockModel).ReleaseObject(&block);
}

}
