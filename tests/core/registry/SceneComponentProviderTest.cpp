/*
 * Checks how S::di finds the components of the current scene. Registered ones are found by their
 * own type, a base or an interface; without a registration the scene is searched by class, and
 * several equal candidates are an error. While a scene change is under way nothing is found, until
 * a frame has run.
 */
#include "core/registry/SceneComponentProvider.h"

#include "core/registry/SceneManagerExtended.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

struct IBoard {
    virtual ~IBoard() = default;
};
struct Board : Scriptlet, virtual IBoard {};
struct SwapBoard : Board {};
// Not registered by its test, to show that a search passes over an ISceneComponent even when it is
// the only one of its class.
struct Shy : Scriptlet, virtual ISceneComponent {};

struct SceneComponentProviderTest : testing::Test {
    TestEngine engine;
    SceneComponentProviderTest() {
        // Knows each scene name but "missing" and builds scenes without nodes, so after a change
        // only kept nodes are left to be found.
        Scenes::setSource([](const std::string& name) -> Scenes::Found {
            if (name == "missing") return {};
            return {[] { return Scenes::Builder([] { return std::vector<SceneNode*>(); }); }};
        });
    }
    template<class T> static Ref<T> make() { return SceneNode::create("node")->add<T>(); }
};

TEST_F(SceneComponentProviderTest, findsByTypeBaseAndInterface) {
    EXPECT_FALSE(S::di<IBoard>());
    auto board = make<SwapBoard>();
    EXPECT_FALSE(S::di<IBoard>()); // interfaces aren't looked for
    SceneComponentProvider::registerComponent<SwapBoard>(board);
    EXPECT_EQ(S::di<Board>(), board);
    EXPECT_EQ(S::di<IBoard>(), board);
    // A second, unregistered Board causes no conflict, since the registered one is preferred to a
    // search.
    make<Board>();
    EXPECT_EQ(S::di<Board>(), board);
}

TEST_F(SceneComponentProviderTest, looksForWhatNobodyRegistered) {
    auto board = make<Board>();
    make<SwapBoard>();
    make<Shy>();
    EXPECT_EQ(S::di<Board>(), board); // the only one that is exactly this
    EXPECT_FALSE(S::di<Shy>());
    destroyNow(board);
    // With the exact Board gone, the remaining SwapBoard is accepted as one.
    EXPECT_TRUE(S::di<Board>());
}

TEST_F(SceneComponentProviderTest, refusesToChoose) {
    make<Board>();
    make<Board>();
    try {
        S::di<Board>();
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "SceneComponentProvider unable to provide Board: we have 2 objects");
    }
}

TEST_F(SceneComponentProviderTest, knowsNobodyWhileTheSceneChanges) {
    auto kept = make<Board>();
    kept->node()->keepAcrossScenes();
    EXPECT_TRUE(S::di<Board>());
    SceneManagerExtended::loadScene("next");
    EXPECT_FALSE(S::di<Board>());
    // Registering during the change is allowed, but the board is served only after the next frame.
    SceneComponentProvider::registerComponent<IBoard>(kept);
    engine.frames(1);
    EXPECT_EQ(S::di<Board>(), kept);
    // A load that fails also hides the components for a moment; the kept board must come back
    // afterwards.
    SceneManagerExtended::loadScene("missing");
    EXPECT_FALSE(S::di<Board>());
    engine.frames(1);
    EXPECT_EQ(S::di<Board>(), kept);
}

}
