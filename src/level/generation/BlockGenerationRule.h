// Which blocks come to be where a match, a combo or a boost makes new ones. Blocks are named by the views of the level's
// models.
#pragma once

#include "level/generation/BlockSetter.h"

namespace game {

struct BlockGenerationRule {
    std::vector<std::string> views = {}; // one of each
    // And one in the colour of what stood there, if there is such a one.
    std::vector<std::string> colouredViews = {};

    explicit operator bool() const { return !views.empty() || !colouredViews.empty(); }
    // `context` is the stack in whose place they come. They stand nowhere yet.
    BlockList createBlocks(const BlockList& context) const;

    static void describe(Describe<BlockGenerationRule>&);
};

}
