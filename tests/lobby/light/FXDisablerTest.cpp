/*
 * Checks how effects are switched off on slow devices and brought back on fast ones. A made-up
 * processor speed gives the device its score for the first start, and play() then feeds steady
 * frame rates for whole measuring windows. What is left is read as one string from the two nodes
 * and allDisabled().
 */
#include "lobby/light/FXDisabler.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

namespace game {

class FXDisablerTest : public testing::Test {
protected:
    TestGame game;
    Ref<FXDisabler> guard;

    void SetUp() override { SceneNode::create("registry")->add<SceneComponentProvider>(); }

    // The score of a device counts a hundred megahertz as one; the test's screen makes 92 of it.
    void start(int score) {
        // A score of 200 needs (200 - 92) * 100 = 10800 megahertz.
        Device::facts().cpuMhz = (score - 92) * 100;
        guard = SceneNode::create("guard")->add<FXDisabler>();
        guard->waterfalls = SceneNode::create("waterfalls");
        guard->blicks = SceneNode::create("blicks");
        game.frames(8);
    }
    // A window lasts five seconds, and one more frame for each makes sure it closes: 2 windows at
    // 25 are 252 steps.
    void play(int framesPerSecond, int windows) {
        for (int i = 0; i < windows * framesPerSecond * 5 + windows; i++) game.step(1.0 / framesPerSecond);
    }
    std::string shown() const {
        std::string groups;
        if (guard->waterfalls->isActive()) groups += "waterfalls ";
        if (guard->blicks->isActive()) groups += "blicks ";
        if (!guard->allDisabled()) groups += "ground";
        return groups;
    }
};

TEST_F(FXDisablerTest, theFirstStartGoesByTheDevice) {
    for (auto [score, groups] : {std::pair{150, "waterfalls blicks ground"}, {120, "ground"}, {60, ""}}) {
        // The choice is kept in the preferences, so they are emptied to make each start a first
        // one.
        Prefs::removeAll();
        start(score);
        EXPECT_EQ(shown(), groups) << score;
        destroy(guard->node());
    }
}

TEST_F(FXDisablerTest, allGoAtOnceAndComeBackOneByOne) {
    start(200);
    play(25, 2);
    EXPECT_EQ(shown(), "");
    play(60, 11);
    EXPECT_EQ(shown(), "ground");
    // This rate is too low to count as good but not low enough to hide the ground again. The 9
    // good windows after it therefore bring nothing back, while 12 more do.
    play(45, 1);
    play(60, 9);
    EXPECT_EQ(shown(), "ground") << "a bad measurement begins the count anew";
    play(60, 12);
    EXPECT_EQ(shown(), "waterfalls blicks ground");
}

TEST_F(FXDisablerTest, aGameHeldAtALowRateIsNotTooSlow) {
    struct Case {
        int target, rate;
        bool isSlow;
    };
    // Slowness depends on the target: 30 is fine where 30 is asked for, while 29 is too slow for a
    // target of 60.
    for (auto [target, rate, isSlow] :
         {Case{60, 29, true}, {60, 31, false}, {30, 30, false}, {30, 20, true}, {20, 20, false}}) {
        Prefs::removeAll();
        start(200);
        Time::setTargetFrameRate(target);
        play(rate, 3);
        EXPECT_EQ(guard->allDisabled(), isSlow) << rate << " of " << target;
        destroy(guard->node());
    }
}

}
