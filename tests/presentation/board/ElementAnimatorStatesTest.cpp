/*
 * Checks which clip a skeleton plays when the states of an animator are entered. A state's hook
 * carries just a number of lives or a hit; the clip comes from the lists in the element's
 * animator. The tests enter a state, let two frames pass and read the clip back from the skeleton.
 */
#include "engine/draw/Skeleton.h"
#include "engine/motion/Animator.h"
#include "presentation/spare/BaseGridSpineElementAnimator.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// A skeleton whose moves take a second each. Its animator has a state for three lives, and one for each hit.
class ElementAnimatorStatesTest : public testing::Test {
protected:
    ElementAnimatorStatesTest() {
        skeleton = node->add<Skeleton>();
        for (std::string name : {"three", "two", "one", "hit two", "hit one", "hit none"}) {
            auto* clip = new Clip;
            clip->name = name;
            clip->length = 1;
            skeleton->player().clips.push_back(clip);
        }
        element = node->add<BaseGridSpineElementAnimator>();
        element->anim = skeleton;
        // The place in each list is the number of lives: LifeCount3 finds "three" at index 3, and
        // DamageStates(2) finds "hit two" at index 2.
        element->lifeCountAnims = {"", "one", "two", "three"};
        element->damageAnims = {"hit none", "hit one", "hit two"};

        auto life = std::make_shared<BaseAnimatorLifeStateSelector>();
        life->currentState = LifeStates::LifeCount3;
        std::vector<Controller::State> states{{.name = "Three", .seconds = 0, .hooks = {life}}};
        for (int lives : {2, 1, 0}) {
            auto hit = std::make_shared<BaseAnimatorDamageStateSelector>();
            hit->currentState = DamageStates(lives);
            states.push_back({.name = "Hit" + std::to_string(lives), .seconds = 0, .hooks = {hit}});
        }
        auto* controller = new Controller;
        controller->layers = {{.states = states}};
        animator = node->add<Animator>();
        animator->setController(controller);
        game.frames(2);
    }
    std::string plays() {
        auto* entry = skeleton->current(0);
        return entry ? entry->name + (entry->loop ? " on and on" : "") : "";
    }
    void enter(const std::string& state) {
        animator->play(state);
        game.frames(2);
    }

    // Declared first, so the game is built before the node and outlives the references to it.
    TestGame game;
    Ref<SceneNode> node = SceneNode::create("Element");
    Ref<Skeleton> skeleton;
    Ref<BaseGridSpineElementAnimator> element;
    Ref<Animator> animator;
};

}

TEST_F(ElementAnimatorStatesTest, hitsInQuickSuccessionAreShownOneAfterTheOther) {
    EXPECT_EQ(plays(), "three on and on");
    enter("Hit2");
    EXPECT_EQ(plays(), "hit two");
    enter("Hit1");
    // Entered while the first hit still plays. What follows the hits is still the loop for one
    // life, as the last hit left it, and not "three".
    enter("Three");
    EXPECT_EQ(plays(), "hit two") << "nothing cuts it off";
    game.seconds(1);
    EXPECT_EQ(plays(), "hit one");
    game.seconds(1);
    EXPECT_EQ(plays(), "one on and on");
    enter("Hit0");
    EXPECT_EQ(plays(), "one on and on") << "no move is named for what would follow";
}

TEST_F(ElementAnimatorStatesTest, aRelayTellsThoseWhoListen) {
    auto relay = SceneNode::create("Relay")->add<BaseAnimatorDamageStateChangeController>();
    relay->listeners = {animator, element};
    // No frame passes before the check, so the call itself must reach the skeleton.
    relay->onEnterStateDamageChange(DamageStates::Damage2);
    EXPECT_EQ(plays(), "hit two");
}

TEST_F(ElementAnimatorStatesTest, lifeStatesAreKnownByTheirNames) {
    EXPECT_EQ(BaseAnimatorLifeStates::getStateByName("LifeCount3"), LifeStates::LifeCount3);
    // The lookup knows the names of the states, not those of clips, and answers Unknown for other
    // text.
    EXPECT_EQ(BaseAnimatorLifeStates::getStateByName("three"), LifeStates::Unknown);
    EXPECT_EQ(BaseAnimatorLifeStates::getStateName(LifeStates::Immortal), "Immortal");
}

}
