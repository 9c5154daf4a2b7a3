/*
 * Checks the queue that lets the bubbles of several controllers appear one after the other. Each
 * test asks for bubbles through externalDisplay and then runs the engine, since they come up in
 * later frames and not inside the call.
 */
#include "level/bubbles/BlobManager.h"

#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

class Words : public BlobFactory {
public:
    Ref<Blob> createBlob() override { return SceneNode::create("Words")->add<Blob>(); }
    static void describe(Describe<Words>& d) { d.base<BlobFactory>(); }
};

class BlobManagerTest : public testing::Test {
protected:
    void SetUp() override {
        queue = SceneNode::create("Queue")->add<BlobManager>();
        first = controller();
        second = controller();
        engine.frames(1);
    }
    Ref<BlobController> controller() {
        auto node = SceneNode::create("Controller");
        auto one = node->add<BlobController>();
        // The factory sits on the controller's own node, so destroying that node takes both away.
        one->blobFactory = node->add<Words>();
        return one;
    }
    // Declared first, so the engine is there before the references and outlives them.
    TestGame engine;
    Ref<BlobManager> queue;
    Ref<BlobController> first, second;
};

}

TEST_F(BlobManagerTest, theNextBubbleComesAMomentAfterTheOneBeforeHasGone) {
    // The waits below have to pass even at scale 0, so the queue must go by unscaled time.
    Time::setScale(0); // a popup is open
    first->externalDisplay();
    second->externalDisplay();
    engine.frames(1);
    EXPECT_FALSE(first->blob()) << "never at once";
    engine.seconds(0.25);
    ASSERT_TRUE(first->blob());
    engine.seconds(1);
    EXPECT_FALSE(second->blob());
    first->hideBlob();
    engine.seconds(0.25);
    EXPECT_TRUE(second->blob());
    EXPECT_EQ(queue->activeBlobAmount(), 1);
    Time::setScale(1);
}

TEST_F(BlobManagerTest, whoHasNothingToShowOrHasGoneHoldsNobodyUp) {
    auto gone = controller();
    first->blobFactory = nullptr;
    first->externalDisplay();
    gone->externalDisplay();
    second->externalDisplay();
    // Both requests ahead of the second controller are now dead ends: one has no factory, the
    // other is destroyed while it waits.
    destroyNow(gone->node());
    engine.seconds(1);
    EXPECT_TRUE(second->blob());
}

}
