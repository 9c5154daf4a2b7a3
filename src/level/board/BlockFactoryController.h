// Makes all blocks from their models, with their views, and tells of each. Found through the scene's registry.
#pragma once

#include "core/registry/ObjectPool.h"
#include "level/board/Block.h"

namespace game {

// A kind of block: the template that its blocks are copies of, and the models that it serves.
struct BlockFactory {
    std::string blockType;               // of the models
    std::vector<std::string> views = {}; // of the models; none: all
    Ref<Block> block = {};
    std::shared_ptr<ObjectPool> pool = {}; // made when it is needed

    static void describe(Describe<BlockFactory>&);
};

class BlockFactoryController : public Scriptlet {
public:
    std::vector<BlockFactory> blockFactories; // the first one that serves a model makes its blocks

    // Out of sight until it is placed. Null, with a line in the log, without a model or when nobody makes its type.
    Ref<Block> createBlock(const std::shared_ptr<const BlockModel>& model);
    Event<Ref<Block>> onCreateBlockEvent;
    int busy() const; // blocks that are in use

    static void describe(Describe<BlockFactoryController>&);
};

}
