/*
 * Runs tweens and the animation behaviours built on them in a bare engine and compares values part
 * of the way and at the end. A tween is started with begin(), which fills in the present value as
 * its start, so that a test mostly sets the target. The behaviours are started by a name, and
 * their callbacks are registered beforehand, under a name or as the default. The later tests check
 * that such a callback comes in any case, and that the right one does.
 */
#include "ui/tweens/UITweener.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "tests/support/TestEngine.h"
#include "ui/tweens/PropertyTweeners.h"
#include "ui/view/AnimatableBehaviour.h"

#include <gtest/gtest.h>

namespace game {

TEST(UITweener, goesThereAndBackAndTellsTheEnd) {
    engine::TestEngine engine;
    auto node = SceneNode::create("Box");
    auto tween = UITweener::begin<TweenPosition>(node, 0.5f);
    tween->to = {4, 0, 0};
    int ends = 0;
    tween->addOnFinished([&] { ++ends; });
    engine.seconds(0.25);
    // Half of the 0.5 seconds is half of the way to 4. The tolerance allows for the steps of
    // single frames.
    EXPECT_NEAR(node->localPosition().x, 2, 0.3);
    engine.seconds(0.5);
    EXPECT_EQ(node->localPosition().x, 4);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(tween->isEnabled());
    tween->playReverse();
    // The first callback no longer counts by now, so another is added; were both called, ends
    // would be 3.
    tween->addOnFinished([&] { ++ends; });
    node->setActive(false);
    EXPECT_EQ(ends, 2) << "one that is cut short ends, too";

    EXPECT_EQ(UITweener::begin<TweenPosition>(node, 1), tween) << "it is used again";
    // The node stands elsewhere after the reverse run was cut short, so the start is put back to
    // the origin.
    tween->from = {};
    tween->style = UITweener::Style::PingPong;
    node->setActive(true);
    // One second takes it there and the other half second half of the way back, so x is near 2 and
    // the tween runs backwards.
    engine.seconds(1.5);
    EXPECT_FALSE(tween->isForward());
    EXPECT_NEAR(node->localPosition().x, 2, 0.3);
}

TEST(UITweener, beginsWhereItsPropertyIs) {
    engine::TestEngine engine;
    auto node = SceneNode::create("Lens");
    auto camera = node->add<Camera>();
    camera->size = 3;
    node->setLocalScale({2, 2, 1});
    UITweener::begin<TweenOrthoSize>(node, 1)->to = 5;
    UITweener::begin<TweenScale>(node, 1)->to = {4, 2, 1};
    UITweener::begin<TweenAlpha>(node, 1)->to = 0; // nothing there has a colour
    engine.seconds(0.5);
    // From 3 to 5 is 4 at half time, though the start was never set here.
    EXPECT_NEAR(camera->size, 4, 0.1);
    EXPECT_NEAR(node->localScale().x, 3, 0.1);
    engine.seconds(1);
    EXPECT_EQ(camera->size, 5);
}

TEST(UITweener, followsANodeThatMoves) {
    engine::TestEngine engine;
    auto node = SceneNode::create("Coin"), purse = SceneNode::create("Purse");
    node->setPosition({1, 0, 0});
    purse->setPosition({3, 0, 0});
    purse->setLocalScale({3, 3, 1});
    auto tween = UITweener::begin<TweenTransform>(node, 1);
    tween->to = purse;
    tween->parentWhenFinished = true;
    engine.seconds(0.5);
    EXPECT_NEAR(node->position().x, 2, 0.1);
    EXPECT_NEAR(node->localScale().x, 2, 0.1);
    // The target is read as the tween goes on, so moving it in flight moves the end from 3 to 5.
    purse->setPosition({5, 0, 0});
    engine.seconds(1);
    EXPECT_EQ(node->position().x, 5);
    EXPECT_EQ(node->parent(), purse);
}

TEST(AnimatableBehaviour, whoWaitsIsAlwaysCalled) {
    engine::TestEngine engine;
    auto node = SceneNode::create("Icon");
    std::string called;
    auto add = [&](const Ref<AbstractAnimatableBehaviour>& one, const char* name) {
        // The name is captured by value, since the parameter is gone when the callback runs;
        // called belongs to the test and outlasts it.
        one->addAnimationCallback([&called, name] { called += name; }, name);
        return one;
    };
    auto delay = node->add<DelayAnimatableBehaviour>();
    delay->animationObjects.onObjects = {SceneNode::create("Glow", node)};
    // Switched off first, so that the check below shows that the start switched it on.
    delay->animationObjects.off();
    add(delay, "a")->startAnimation("a");
    EXPECT_TRUE(delay->isAnimationRunned());
    EXPECT_TRUE(node->child("Glow")->isActive());
    engine.seconds(0.3);
    EXPECT_FALSE(node->child("Glow")->isActive());
    // With nothing to animate, the callback comes at once: no time passes before the last check.
    add(node->add<AnimatableTriggerScriptlet>(), "b")->startAnimation("b"); // without an animator
    add(node->add<TweenAnimatableBehaviour>(), "c")->startAnimation("c");   // without a tweener
    EXPECT_EQ(called, "abc");
}

// An animator that comes to rest when "ShowAnim" is over, by its state or its trigger of that name.
static void addAnimator(const Ref<SceneNode>& node) {
    Ref<Controller> controller = new Controller;
    controller->parameters = {{"ShowAnim"}};
    // The transition without a from state waits for the trigger. The other leaves "ShowAnim" once
    // it has run its full 0.25 seconds.
    controller->layers = {
        {.states = {{.name = "Rest"},
                    {.name = "ShowAnim",
                     .seconds = 0.25,
                     .hooks = {std::make_shared<AnimatablePopupBehaviour>()}}},
         .transitions = {{.to = "ShowAnim", .when = {*Controller::Condition::parse("ShowAnim")}},
                         {.from = {"ShowAnim"}, .to = "Rest", .at = 1}}}};
    node->add<Animator>()->setController(controller);
}

// Starts one kind of behaviour by the given name and returns which callbacks its end called, so
// "named " alone also proves that the default was left out.
template<class Kind> static std::string callsOf(const char* name) {
    engine::TestEngine engine;
    auto node = SceneNode::create("Icon");
    addAnimator(node);
    auto icon = node->add<Kind>();
    // Decided at compile time, as the other kinds need not have a tweener member.
    if constexpr (std::is_same_v<Kind, TweenAnimatableBehaviour>)
        icon->tweener = UITweener::begin<TweenScale>(node, 0.25f);
    std::string called;
    icon->addAnimationCallback([&] { called += "default "; });
    icon->addAnimationCallback([&] { called += "named "; }, "ShowAnim");
    icon->startAnimation(name);
    EXPECT_TRUE(icon->isAnimationRunned());
    EXPECT_EQ(called, "");
    engine.seconds(0.5);
    EXPECT_FALSE(icon->isAnimationRunned());
    return called;
}

TEST(AnimatableBehaviour, itsEndIsToldToWhoeverWaitsForThatName) {
    EXPECT_EQ(callsOf<AnimatableStateScriptlet>("ShowAnim"), "named ");
    EXPECT_EQ(callsOf<AnimatableTriggerScriptlet>("ShowAnim"), "named ");
    EXPECT_EQ(callsOf<TweenAnimatableBehaviour>("ShowAnim"), "named ");
    EXPECT_EQ(callsOf<DelayAnimatableBehaviour>("ShowAnim"), "named ");
    // Nobody waits for "HideAnim", so the end goes to the default callback.
    EXPECT_EQ(callsOf<DelayAnimatableBehaviour>("HideAnim"), "default ");
}

}
