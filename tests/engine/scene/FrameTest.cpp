/*
 * Checks in which order the engine calls the hooks of components, and how its clocks and scene
 * changes behave. Speaker writes each hook with its node's name into a shared string, which
 * takeSaid() hands out and clears, so an expected string fixes both which hooks ran and when.
 * Creating and enabling already happen when a node is switched on; start, frame and late hooks
 * come with the engine's steps.
 */
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

std::string said;

class Speaker : public Scriptlet {
public:
    void onCreate() override { say("create"); }
    void onEnable() override { say("enable"); }
    void onStart() override { say("start"); }
    void onFrame() override { say("frame"); }
    void onLateFrame() override { say("late"); }
    void onDisable() override { say("disable"); }
    void onDestroy() override { say("destroy"); }

private:
    void say(const char* hook) { said += node()->name + "." + hook + " "; }
};

std::string takeSaid() { return std::exchange(said, ""); }

class Frame : public testing::Test {
protected:
    Frame() { said.clear(); }
    TestEngine engine;
};

TEST_F(Frame, runsHooksInOrder) {
    auto parent = SceneNode::create("a");
    parent->setActive(false);
    auto child = SceneNode::create("b", parent);
    // Added before the parent's Speaker, yet called after it: the order follows the tree. The
    // whole tree is created before any of it is enabled.
    child->add<Speaker>();
    parent->add<Speaker>();
    EXPECT_EQ(takeSaid(), "");
    parent->setActive(true);
    EXPECT_EQ(takeSaid(), "a.create b.create a.enable b.enable ");
    engine.step(0.1);
    EXPECT_EQ(takeSaid(), "a.start b.start a.frame b.frame a.late b.late ");
    child->get<Speaker>()->setEnabled(false);
    engine.step(0.1);
    EXPECT_EQ(takeSaid(), "b.disable a.frame a.late ");
    child->get<Speaker>()->setEnabled(true);
    engine.step(0.1);
    // Being enabled again brings no second create or start.
    EXPECT_EQ(takeSaid(), "b.enable a.frame b.frame a.late b.late ");
    // Takes effect at the end of the next step. Until then both nodes live and get their frame and
    // late hooks.
    destroy(parent);
    EXPECT_TRUE(child);
    engine.step(0.1);
    EXPECT_EQ(takeSaid(), "a.frame b.frame a.late b.late a.disable b.disable a.destroy b.destroy ");
    EXPECT_FALSE(child);
}

class Early : public Speaker {
public:
    static void describe(Describe<Early>&);
};
// The order belongs to the type. With -10 Early comes before Speaker, which sets none, in start,
// frame and late hooks alike, although its node is made second.
DESCRIBE(Early) { d.base<Scriptlet>().order(-10); }

TEST_F(Frame, putsTypesWithALowerOrderFirst) {
    SceneNode::create("late")->add<Speaker>();
    SceneNode::create("early")->add<Early>();
    takeSaid();
    engine.step(0.1);
    EXPECT_EQ(takeSaid(), "early.start late.start early.frame late.frame early.late late.late ");
}

class SwitchesOff : public Speaker {
public:
    void onCreate() override { node()->setActive(false); }
};

TEST_F(Frame, skipsHooksThatNoLongerApply) {
    auto node = SceneNode::create("a");
    // Both components are added while the node is off, so they wake in one go. The first switches
    // the node off again in its onCreate, and after that not even the create hook of the Speaker
    // may run.
    node->setActive(false);
    node->add<SwitchesOff>();
    node->add<Speaker>();
    node->setActive(true);
    engine.step(0.1);
    EXPECT_EQ(takeSaid(), "");
}

class Destroyer : public Scriptlet {
public:
    int life = 7;
    void onFrame() override {
        destroyNow(node());
        life = 8; // the memory stays until the hook is over
        EXPECT_THROW(node(), AbsentObject);
    }
};

TEST_F(Frame, mayEndItselfInsideItsHook) {
    auto node = SceneNode::create("a");
    node->add<Speaker>();
    auto destroyer = node->add<Destroyer>();
    engine.step(0.1);
    EXPECT_FALSE(node || destroyer);
    // One more step, to reach whatever the engine might still have listed for the destroyed
    // components.
    engine.step(0.1);
}

TEST_F(Frame, clocksFollowTheirScale) {
    // 64 frames make 1 s. A frame of 1/64 s is exact in a double, so the clocks can be compared
    // for equality.
    engine.frames(64);
    {
        // With 0 and 2 held together the scale is 0, and only the unscaled clock moves on. Both
        // holds end with this block.
        Lock popup = Time::hold(0), other = Time::hold(2);
        EXPECT_EQ(Time::scale(), 0);
        engine.frames(64);
        EXPECT_EQ(Time::now(), 1);
        EXPECT_EQ(Time::unscaled(), 2);
    }
    EXPECT_EQ(Time::scale(), 1);
    engine.pause();
    engine.frames(10);
    // The 10 paused frames count nowhere. The 5 s given here go to the real clock alone: 3 s of
    // frames and 5 make 8, while now() only moves from 1 to 2.
    engine.resume(5);
    engine.frames(64);
    EXPECT_EQ(Time::now(), 2);
    EXPECT_EQ(Time::real(), 8);
    EXPECT_NEAR(Time::fixedNow(), 2, 0.021);
}

TEST_F(Frame, changesTheSceneInOneGo) {
    auto old = SceneNode::create("old");
    auto speaker = old->add<Speaker>();
    auto kept = SceneNode::create("kept");
    kept->add<Speaker>();
    kept->keepAcrossScenes();
    engine.step(0.1);
    // For an unknown name the source answers with an empty Found. Otherwise it gives a function
    // that returns the builder, and the builder makes the root nodes.
    Scenes::setSource([](const std::string& name) -> Scenes::Found {
        if (name != "Lobby") return {};
        Scenes::Builder build = [] {
            // Hooks of a blueprint do not run while it is built, so "built" comes before
            // new.create.
            auto* root = World::makeBlueprint("new");
            root->add<Speaker>();
            said += "built ";
            return std::vector{root};
        };
        return {[build] { return build; }};
    });
    Scenes::loaded.add([](const std::string& name) { said += "loaded:" + name + " "; });
    Scenes::unloaded.add([] { said += "unloaded "; });

    EXPECT_FALSE(Scenes::load("Nowhere").done());
    auto load = Scenes::load("Lobby");
    engine.step(0.1);
    EXPECT_TRUE(old) << "an unknown scene changes nothing";
    takeSaid();
    engine.step(0.1);
    // The whole change comes ahead of the step's other hooks, so the new node gets its start,
    // frame and late hooks in the same step. The kept node is not created or enabled again.
    EXPECT_EQ(takeSaid(), "old.disable old.destroy unloaded built new.create new.enable loaded:Lobby "
                          "new.start kept.frame new.frame "
                          "kept.late new.late ");
    EXPECT_TRUE(load.done() && !load.failed() && kept && !old && !speaker);
    EXPECT_EQ(Scenes::findAll<Speaker>().size(), 2u);
    EXPECT_EQ(Scenes::find<Speaker>()->node()->name, "new");
}

}
