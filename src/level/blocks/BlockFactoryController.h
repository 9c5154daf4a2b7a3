// Makes blocks, takes them back, and tells of both. Kinds with a behaviour of their own have a class of their own.
#pragma once

#include "core/registry/ScriptletPool.h"
#include "level/blocks/Block.h"

namespace game {

class BlockFactoryController {
public:
    explicit BlockFactoryController(Ref<SceneNode> home) : home_(std::move(home)) {}

    // Under the given node. Its model must be there.
    LifeRef<Block> createBlock(const std::shared_ptr<const BlockModel>& model, Ref<SceneNode> parent);
    void Release(Block& block, bool isSilent); // see Block::destroySelf

    Event<Ref<Block>> onCreateBlockEvent;
    Event<Ref<Block>, bool> onDestroyBlockEvent; // silently?
    int Living() const { return living_; }

private:
    ScriptletPool<Block>& poolOf(const BlockModel& model);

    Ref<SceneNode> home_; // of resting ones
    std::map<const Type*, std::unique_ptr<ScriptletPool<Block>>> pools_;
    int living_ = 0;
};

}
