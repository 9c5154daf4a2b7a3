/*
 * Registers a block class for one view and checks that the factory picks it by type and view
 * together.
 */
#include "core/registry/SceneComponentProvider.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Comes in a second time, as something else.
class Shrimp : public Block {
public:
    void onDestroy(bool isSilent) override {
        // Taken before the base class destroys the block, because the new block is set into this
        // place afterwards.
        auto place = cellPosition;
        Block::onDestroy(isSilent);
        place->setBlock(S::di<BlockFactoryController>()->createBlock(
            InGameGrid::live()->blockBank().getModelByView("bv_fish")));
    }
    static void describe(Describe<Shrimp>&);
};
DESCRIBE(Shrimp) { d.base<Block>().tag(elementType, "colorBlock/bv_shrimp"); }

}

TEST(ElementFactories, aBlockNeedsNothingButItsClass) {
    TestBoard board("  G B G\n  s f B\n  G B G\n", "legend: s = bv_shrimp, f = bv_fish\n");
    EXPECT_TRUE(board.block(0, 1).as<Shrimp>());
    EXPECT_FALSE(board.block(1, 1).as<Shrimp>()) << "of the same type, but another view";
    // The shrimp puts a fish in its own place as it is destroyed.
    board.damage({{0, 1}});
    EXPECT_EQ(board.block(0, 1)->blockModel->view, "bv_fish");
}

}
