/*
 * The tests create nodes in a fresh TestGame, give a motion component its settings, start it and
 * then move game time on by frames or seconds before they look at positions, scales or alphas.
 * Ends are reported through callbacks that set a local flag, so a test can tell whether one came
 * at once or only after time had passed. Where a motion can be interrupted or reversed, that is
 * done half-way and the final state is checked. The last test needs no time at all, as it calls
 * the behaviour directly.
 */
#include "engine/device/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/motion/StateInfo.h"
#include "engine/ui/Image.h"
#include "tests/support/TestGame.h"
#include "ui/spare/BidirectionalScaleTweener.h"
#include "ui/spare/RandomStateBehaviour.h"
#include "ui/view/CurveMotionAnimation.h"
#include "ui/view/ObjectContainerView.h"
#include "ui/view/TweenVortex.h"

#include <gtest/gtest.h>

namespace game {

TEST(CurveMotionAnimation, arrivesWhereItIsTakenInEveryWindow) {
    for (Vec2 window : {Vec2(1024, 768), {1600, 720}}) {
        TestGame game;
        Screen::resize(window, Rect({}, window), 96);
        auto flight = SceneNode::create("Coin")->add<CurveMotionAnimation>();
        flight->node()->setPosition({-2, 0, 0});
        flight->parentTransform = SceneNode::create("Way");
        // The child of the way lies at y 3, above both ends (y 0 and y 2), so it bends the path
        // upwards. That is why the coin is expected above y 1, the middle height of the two ends,
        // after one second.
        SceneNode::create("High", flight->parentTransform)->setPosition({1, 3, 0});
        flight->finishLocation = SceneNode::create("Counter");
        flight->finishLocation->setPosition({4, 2, 0});
        bool hasArrived = false;
        flight->startCurveAnimation([&] { hasArrived = true; });
        game.seconds(1);
        EXPECT_GT(flight->node()->position().y, 1);
        game.seconds(1.1);
        EXPECT_TRUE(hasArrived);
        EXPECT_NEAR((flight->node()->position() - Vec3(4, 2, 0)).length(), 0, 1e-3);
        EXPECT_TRUE(flight->finishLocation->isActive());
        // Resetting brings the node back to where it stood when the flight was started, not to the
        // origin.
        flight->resetCurveAnimation();
        EXPECT_EQ(flight->node()->position(), Vec3(-2, 0, 0));
    }
}

TEST(CurveMotionAnimation, passesTheWaypointsFromWhereItStandsInEitherOrder) {
    for (bool isReversed : {false, true}) {
        TestGame game;
        Screen::resize({1024, 768}, Rect({}, {1024, 768}), 96);
        auto flight = SceneNode::create("Coin")->add<CurveMotionAnimation>();
        for (float x : {1.f, 2.f, 3.f}) {
            flight->transforms.push_back(SceneNode::create("Waypoint"));
            flight->transforms.back()->setPosition({x, 0, 0});
        }
        // Forwards the coin passes x 1, 2, 3 and ends at 3. Reversed it goes from 0 to 3 first and
        // then back over 2 to 1, so the farthest point is 3 in both rounds and only the end
        // differs.
        flight->reversePath = isReversed;
        flight->endScale = 0.5f;
        flight->tweenTime = 1;
        bool hasArrived = false;
        // The callback is bound to the same name that startAnimation gets below.
        flight->addAnimationCallback([&] { hasArrived = true; }, "Fly");
        flight->startAnimation("Fly");
        game.frames(2);
        EXPECT_NEAR(flight->node()->position().x, 0, 0.3f) << "it leaves from where it stands";
        float farthest = 0;
        for (int frame = 0; frame < 90; ++frame) {
            game.frames(1);
            farthest = std::max(farthest, flight->node()->position().x);
        }
        EXPECT_NEAR(farthest, 3, 0.1f);
        EXPECT_NEAR(flight->node()->position().x, isReversed ? 1 : 3, 1e-3f);
        EXPECT_EQ(flight->node()->localScale().x, 0.5f);
        EXPECT_TRUE(hasArrived);
    }
}

TEST(CurveMotionAnimation, withoutAWayEndsAtOnce) {
    TestGame game;
    bool hasEnded = false;
    // Neither parentTransform nor finishLocation is set. The callback has to come inside the call
    // itself, since no frame is run before the check.
    SceneNode::create("Coin")->add<CurveMotionAnimation>()->startCurveAnimation([&] { hasEnded = true; });
    EXPECT_TRUE(hasEnded);
}

TEST(BidirectionalScaleTweener, turnsOnTheWayAsItIsTold) {
    using enum BidirectionalScaleTweener::SwitchType;
    // The size a quarter and then three quarters of a second after it was called back half-way.
    for (auto [how, soon, later] :
         {std::tuple(NON_STOP, 0.75f, 0.75f), {STOP_AND_SCALE, 0.25f, 0.f}, {STOP_AND_GLUE, 0.25f, 0.f}}) {
        TestGame game;
        auto node = SceneNode::create("Sign");
        auto tweener = node->add<BidirectionalScaleTweener>();
        tweener->duration = 1;
        tweener->switchType = how;
        tweener->playForward();
        game.seconds(0.5);
        tweener->playBackward();
        game.seconds(0.25);
        EXPECT_NEAR(node->localScale().x, soon, 0.03) << int(how);
        game.seconds(0.5);
        EXPECT_NEAR(node->localScale().x, later, 0.03) << int(how);
    }
}

TEST(TweenVortex, pullsEverythingIn) {
    TestGame game;
    auto hole = SceneNode::create("Hole");
    std::vector<Ref<SceneNode>> things;
    for (int i = 0; i < 6; ++i) {
        things.push_back(SceneNode::create("Shell"));
        things.back()->setPosition({float(i) - 2.5f, 2, 0});
    }
    TweenVortex::simpleVortex(things, hole, 3, 3, true);
    game.seconds(0.2);
    // The first shell starts about 3.2 away from the hole. It must still be more than 1 away after
    // 0.2 seconds, so the things are drawn in over time and do not jump.
    EXPECT_GT((things[0]->position() - hole->position()).length(), 1);
    game.seconds(3);
    for (auto& thing : things) EXPECT_LT((thing->position() - hole->position()).length(), 0.1f);
}

TEST(ObjectContainerView, changesWithoutALeftOverLook) {
    TestGame game;
    class Look : public AbstractObjectContainerStateView {
    public:
        Ref<Sprite> preview() override { return {}; }
        Ref<Graphic> graphic() const override { return node()->get<Image>(); }
    };
    auto container = SceneNode::create("Hut")->add<ObjectContainerViewUI>();
    auto fade = container->node()->add<ObjectContainerSetStateAlphaBehaviour>();
    // Having the behaviour on the same node is not relied on here; it is also handed to the
    // container explicitly.
    container->setStateBehaviour = fade;
    for (const char* name : {"warm", "sea", "jungle"}) {
        auto node = SceneNode::create(name, container->node());
        node->add<Image>();
        container->states.push_back(node->add<Look>());
    }
    // Alphas come in the order of states: warm, sea, jungle.
    auto alphas = [&] {
        std::vector<float> all;
        for (auto& state : container->states) all.push_back(state->graphic()->colour.a);
        return all;
    };
    // With true the change is complete after a single frame; the calls with false below take time.
    container->setState("warm", true);
    game.frames(1);
    EXPECT_EQ(alphas(), (std::vector<float>{1, 0, 0}));
    container->setState("sea", false);
    game.seconds(0.5);
    container->setState("jungle", false); // in the middle of the change
    // No state has this name. The call must neither stop the change to jungle nor become the
    // active state.
    container->setState("nowhere", false);
    game.seconds(2.1);
    EXPECT_EQ(alphas(), (std::vector<float>{0, 0, 1}));
    EXPECT_EQ(container->activeState(), "jungle");
}

TEST(RandomStateBehaviour, noTwoOfThemChooseInStep) {
    TestGame game;
    auto choices = [] {
        auto animator = SceneNode::create("Idler")->add<Animator>();
        Ref<Controller> controller = new Controller;
        // The behaviour writes its choice into this parameter, so the controller has to declare it
        // as an Int under the same name.
        controller->parameters = {{"variant", Controller::Kind::Int}};
        controller->layers = {{.states = {{.name = "Idle"}}}};
        animator->setController(controller);
        RandomStateBehaviour behaviour;
        behaviour.randomIntParameterName = "variant";
        behaviour.randomIntValues = {1, 2, 3, 4};
        behaviour.applyOnStateEnter = true;
        std::vector<int> chosen;
        for (int i = 0; i < 20; ++i) {
            // Entering is called by hand, so the animator never has to change states. It only
            // stores the number that is read back on the next line.
            behaviour.onEnter(*animator, {}, 0);
            chosen.push_back(animator->getInt("variant"));
        }
        return chosen;
    };
    // Each call makes a new animator and a new behaviour. Two rows of 20 draws from four values
    // agree by chance about once in 4^20, roughly a million million, so equal rows would mean that
    // both behaviours begin with the same random sequence.
    EXPECT_NE(choices(), choices());
}

}
