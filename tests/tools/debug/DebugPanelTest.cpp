/*
 * Tests the frame around the debug tools on nodes that each test builds by hand: who may keep a
 * tool, which presses open the panel and where a detached tool lands. The debug mode is shared by
 * the whole program, so a test that depends on it sets it before it makes its nodes. Components
 * get a few frames to start before anything is pressed, and news is read through Toast.
 */
#include "core/log/DebugModel.h"
#include "core/ports/Toast.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"
#include "tools/debug/DebugDetachedRectTransform.h"
#include "tools/debug/DebugToolsClickActivator.h"

namespace game {

class DebugPanelTest : public testing::Test {
protected:
    // Puts the shared mode back, or the next test would begin in whatever mode this one had set.
    ~DebugPanelTest() { DebugModel::init(DebugModel::release); }

    TestGame engine;
};

TEST_F(DebugPanelTest, aGameForPlayersKeepsNoToolAfterAFrame) {
    DebugModel::init(DebugModel::release);
    Ref<SceneNode> tool = SceneNode::create("Tool");
    tool->add<DebugToolsActivator>();
    engine.frames(3);
    EXPECT_FALSE(tool);
}

TEST_F(DebugPanelTest, aTabThatWasClosedTooEarlyWakesItsToolsWhenItOpens) {
    DebugModel::init(DebugModel::debug);
    auto tab = SceneNode::create("Tab");
    auto button = SceneNode::create("Button", tab)->add<Button>();
    auto activator = button->node()->add<DebugToolsClickActivator>();
    activator->selfButton = button;
    // The tab closes before a single frame has run, so the activator has had no chance to start. A
    // press must do nothing now and work once the tab is open.
    tab->setActive(false);
    engine.frames(3);
    button->onClick.raise();
    EXPECT_TRUE(Toast::takeNews().newLogs.empty());
    tab->setActive(true);
    engine.frames(3);
    button->onClick.raise();
    EXPECT_EQ(Toast::takeNews().newLogs.size(), 1u) << "it opens the panel, and has no link to it";
}

TEST_F(DebugPanelTest, aToolThatIsPulledOutStaysWhereItWasSeen) {
    auto screen = SceneNode::create("Screen")->add<UiRect>();
    screen->setSizeDelta({1280, 720});
    auto column = SceneNode::create("Column", screen->node())->add<UiRect>();
    column->setAnchorMin({1, 1});
    column->setAnchorMax({1, 1});
    column->setPivot({0, 1});
    column->setSizeDelta({230, 560});
    // Anchored to the screen's top right corner with its pivot at its own top left, the column
    // begins 500 to the left of that corner and 60 below it.
    column->setAnchoredPosition({-500, -60});
    auto tool = SceneNode::create("Tool", column->node())->add<UiRect>();
    tool->setSizeDelta({230, 90});
    // Adds the rectangle's left and top edges to the node's position, so the result is the visible
    // upper left corner even if detaching changes the pivot.
    auto corner = [&] { return tool->node()->position().xy() + Vec2(tool->rect().x, tool->rect().max().y); };
    Vec2 before = corner();

    auto sign = SceneNode::create("Sign", tool->node());
    sign->add<Button>();
    auto detached = sign->add<DebugDetachedRectTransform>();
    detached->objectToDetach = tool;
    detached->detach();
    EXPECT_EQ(tool->node()->parent(), screen->node());
    // The height changes from 90 to 200 while the tool is detached. Its corner must keep its
    // column, and its node must stay 22 below the old upper edge.
    for (float height : {90.f, 200.f}) {
        tool->setSizeDelta({230, height});
        EXPECT_NEAR(corner().x, before.x, 0.1f);
        EXPECT_NEAR(tool->node()->position().y, before.y - 22, 0.1f) << "the finger holds it at its title";
    }
    detached->restoreParent();
    EXPECT_EQ(tool->node()->parent(), column->node());
}

TEST_F(DebugPanelTest, opensAfterSoManyPressesWithinSoManySeconds) {
    DebugModel::init(DebugModel::debug);
    auto button = SceneNode::create("Button")->add<Button>();
    auto activator = button->node()->add<DebugToolsClickActivator>();
    activator->selfButton = button;
    activator->amountOfClicks = 3;
    engine.frames(3);
    // Presses three times with the pause after each: a pause of 1 puts them at 0, 1 and 2 seconds.
    // Taking the news also empties it, so one call does not see the log of the one before.
    auto opensWith = [&](double pause) {
        for (int i = 0; i < 3; i++) {
            button->onClick.raise();
            engine.seconds(pause);
        }
        return !Toast::takeNews().newLogs.empty();
    };
    EXPECT_FALSE(opensWith(2)) << "at 0, 2 and 4 seconds";
    // Lets the earlier presses grow too old to count towards the next three.
    engine.seconds(4);
    EXPECT_TRUE(opensWith(1));
    engine.seconds(4);
    EXPECT_FALSE(opensWith(2)) << "the count begins anew";
}

}
