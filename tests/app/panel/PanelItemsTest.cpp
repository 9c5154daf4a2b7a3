/*
 * Checks how a panel hides and shows its items: by sliding them, for a reward on its way, in place
 * of one another and while somebody holds the panel. Each test builds items as small scene nodes
 * that join the panel once they are active. Calls with true slide an item, so time must pass
 * before its end position can be read; calls with false take effect at once.
 */
#include "app/panel/UIPanelItemsController.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class PanelItemsTest : public testing::Test {
protected:
    PanelItemsTest() {
        ComponentProvider::instance();
        settings = new TweenPanelPositionAndScaleSettings;
        // The same 0.1f returns in theMiddleOnesComeFirst as the delay for one step away from the
        // middle.
        settings->forwardDelay = 0.1f;
        panel = SceneNode::create("Panel")->add<UIPanelItemsController>();
        panel->tweenSettings = settings;
    }
    Ref<PanelItemView> add(const std::string& name, float height = 0, const std::string& overridden = "") {
        auto node = SceneNode::create(name);
        // The node sleeps until its fields are filled, so that the item does not wake half-built.
        // Activating it and running one frame lets it join the panel, which may hide it right
        // away.
        node->setActive(false);
        node->setLocalPosition({0, height, 0});
        auto item = node->add<PanelItemView>();
        item->viewName = name;
        item->overriddenView = overridden;
        item->showTweener = node->add<TweenPosition>();
        item->showTweener->to = {0, height, 0};
        item->xMove = true;
        item->location = PanelItemLocation::Right;
        item->canvasGroup = node->add<CanvasGroup>();
        // A test announces a reward for the item by locking this child's expecting.
        SceneNode::create("Counter", node)->add<FlyingRewardDestination>();
        node->setActive(true);
        game.frames(1);
        return item;
    }

    TestGame game;
    Ref<TweenPanelPositionAndScaleSettings> settings;
    Ref<UIPanelItemsController> panel;
};

TEST_F(PanelItemsTest, slideOutOfTheScreenAndBackTogether) {
    auto lives = add("lives"), gold = add("gold");
    panel->hide(true);
    EXPECT_TRUE(lives->isAnimating());
    game.seconds(0.5);
    EXPECT_TRUE(lives->isHidden() && gold->isHidden());
    // With xMove and the location Right the item leaves along x, in the positive direction, by
    // horizontalDeltaMove; its height stays.
    EXPECT_EQ(lives->node()->localPosition(), Vec3(settings->horizontalDeltaMove, 0, 0));
    EXPECT_TRUE(add("late")->isHidden()) << "the others are, too";

    panel->show(true);
    // After 0.1 seconds the items are still on their way in. The second hide must win over the
    // slide it interrupts.
    game.seconds(0.1);
    panel->hide(true); // changes its mind on the way
    game.seconds(0.5);
    EXPECT_TRUE(lives->isHidden());
    panel->showOnly({"gold"}, false);
    EXPECT_FALSE(gold->isHidden());
    EXPECT_EQ(gold->node()->localPosition(), Vec3());
    EXPECT_TRUE(lives->isHidden());
}

TEST_F(PanelItemsTest, oneThatComesForARewardAloneLeavesTouchesToWhatLiesBelow) {
    auto gold = add("gold");
    // While this lock lives, gold stays in view through hide but lets touches pass. Once it is
    // released, the hide that was asked for takes effect, and a new lock brings gold back without
    // any call to the panel.
    auto reward = gold->node()->child("Counter")->get<FlyingRewardDestination>()->expecting.lock();
    EXPECT_TRUE(gold->canvasGroup->takesTouches);
    panel->hide(true);
    EXPECT_FALSE(gold->isHidden());
    EXPECT_FALSE(gold->canvasGroup->takesTouches);
    panel->showItem("gold", true); // a window that sells wants it, too
    EXPECT_TRUE(gold->canvasGroup->takesTouches);
    panel->hide(true);
    reward.release();
    game.seconds(0.5);
    EXPECT_TRUE(gold->isHidden());
    reward = gold->node()->child("Counter")->get<FlyingRewardDestination>()->expecting.lock();
    EXPECT_FALSE(gold->isHidden());
    EXPECT_FALSE(gold->canvasGroup->takesTouches);
}

TEST_F(PanelItemsTest, oneMayStandInForAnother) {
    auto play = add("play");
    // Two items now share the name event: the first names play as its overridden view, the second
    // names none. The lookup has to give the second, and play must be back in view once both are
    // destroyed.
    auto event = add("event", 0, "play"), sameName = add("event");
    EXPECT_TRUE(play->isHidden() && event->isHidden());
    EXPECT_EQ(panel->getTutorialObject("event"), sameName);
    destroyNow(event->node()); // out of the middle
    destroyNow(sameName->node());
    game.seconds(0.5);
    EXPECT_FALSE(play->isHidden());
    EXPECT_EQ(panel->getTutorialObject("play"), play);
    EXPECT_FALSE(panel->getTutorialObject("event"));
}

TEST_F(PanelItemsTest, theMiddleOnesComeFirst) {
    std::vector<Ref<PanelItemView>> column;
    // The items are added out of order, so the delays must come from the heights. The middle of 1
    // to 5 is 3: the item there waits 0, those at 2 and 4 wait 0.1, those at 1 and 5 wait 0.2.
    for (float height : {5, 1, 4, 2, 3}) column.push_back(add(std::to_string(int(height)), height));
    for (auto& item : column)
        EXPECT_FLOAT_EQ(item->showTweener->delay, 0.1f * std::abs(item->node()->localPosition().y - 3));
}

TEST_F(PanelItemsTest, nobodyMovesThemWhileTheyAreHeld) {
    class Holder : public ITopPanelHolder {
    public:
        Steplet hold() override {
            // Each yield of null lasts a frame, so one holder keeps the panel for about ten.
            for (int i = 0; i < 10; ++i) co_yield nullptr;
        }
    };
    auto lives = add("lives"), gold = add("gold");
    panel->addShowHolder(std::make_shared<Holder>());
    game.frames(5);
    // The first holder alone would be done after the 5 + 10 frames at which isHeld is asked, so
    // the panel is still held for the sake of this one. After 25 frames both are over and hide
    // works again.
    panel->addShowHolder(std::make_shared<Holder>()); // comes on top
    panel->hide(false);
    EXPECT_FALSE(lives->isHidden());
    panel->hideItem("gold", false); // a single one may
    EXPECT_TRUE(gold->isHidden());
    game.frames(10);
    EXPECT_TRUE(panel->isHeld());
    game.frames(10);
    panel->hide(false);
    EXPECT_TRUE(lives->isHidden());
}

}
