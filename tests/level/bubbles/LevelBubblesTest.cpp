/*
 * Checks, on a board in play, when controllers speak up about the result of the level and about an
 * armed boost. The fixture creates the bubble queue, starts the board and makes controllers that
 * have words to show.
 */
#include "engine/scene/Time.h"
#include "level/bubbles/BlobManager.h"
#include "level/bubbles/GameStateBlobs.h"
#include "level/spare/BoostBlobController.h"
#include "tests/support/PlayedBoard.h"

namespace game {

namespace {

class SaidWords : public BlobFactory {
public:
    Ref<Blob> createBlob() override { return SceneNode::create("Words")->add<Blob>(); }
    static void describe(Describe<SaidWords>& d) { d.base<BlobFactory>(); }
};

// What is said in a level that goes on.
class LevelBubblesTest : public testing::Test, public PlayedBoard {
protected:
    void SetUp() override {
        SceneNode::create("Queue")->add<BlobManager>();
        start(plainRows);
    }
    template<class T> Ref<T> controller() {
        auto node = SceneNode::create("Controller");
        auto one = node->add<T>();
        one->blobFactory = node->add<SaidWords>();
        // All controllers raise the same counter, so a count of 1 also proves that the others kept
        // silent.
        one->blobDisplayEvent.add({one, [this] { ++shown; }});
        return one;
    }
    int shown = 0;
};

}

TEST_F(LevelBubblesTest, aResultIsSpokenOfOnlyInTheStatesThatWereChosen) {
    using Controller = ConcreteGameResultBlobController;
    auto lost = controller<Controller>(), won = controller<Controller>(), late = controller<Controller>();
    // The two silent ones miss one condition each: won has the right state but the wrong result,
    // late the right result but the wrong state.
    for (auto& one : {lost, won}) one->availableCurrentInGameState = {InGameState::resumed};
    late->availableCurrentInGameState = {InGameState::paused, InGameState::finished};
    for (auto& one : {lost, late}) one->availableCurrentGameResult = {GameResult::preLoss, GameResult::loss};
    won->availableCurrentGameResult = {GameResult::preWin, GameResult::win};
    engine.frames(3);
    session->goToLose();
    engine.seconds(1);
    EXPECT_TRUE(lost->blob());
    EXPECT_EQ(shown, 1);
}

TEST_F(LevelBubblesTest, aBoostIsExplainedWhenItIsArmedButNotTwiceInARow) {
    auto words = controller<BoostBlobController>();
    words->boost = SceneNode::create("Boost")->add<Boost>();
    engine.frames(3);
    auto arm = [&] {
        words->boost->activate();
        engine.seconds(1);
        words->boost->deactivate();
        // The bubble is removed by hand so that it can't hold up the next one. A repeated arming
        // shows none, hence the check.
        if (words->blob()) words->blob()->destroySelf();
    };
    arm();
    EXPECT_EQ(shown, 1);
    arm();
    EXPECT_EQ(shown, 1);
    // The second arming came about a second after the first, still within the delay. Once that has
    // passed, the boost may be explained again.
    engine.seconds(words->delay);
    arm();
    EXPECT_EQ(shown, 2);
}

}
