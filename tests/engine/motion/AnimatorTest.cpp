/*
 * Drives an Animator, and at the end a ClipPlayer, in chosen time steps and compares what happened
 * with a text log. Hooks write + and - for entering and leaving a state and brackets for a group,
 * methods on the node write their own words, and take() reads and clears it all. Controllers are
 * built in code, the fixture puts them on its one node, and engine.step moves the time. An
 * expected string therefore checks order as well as content.
 */
#include "engine/motion/Animator.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

std::string log_;
// Hands out the log and leaves it empty, so an expectation sees just what was written since the
// last call.
std::string take() { return std::exchange(log_, ""); }

// Writes down what it is told, and does what the test wants at that moment.
class Noter : public StateHook {
public:
    std::string name;
    // Static, so a test can set it without reaching the hooks inside a controller. It outlives a
    // test, as does the count of destroyed hooks, which is why the fixture resets both.
    inline static std::function<void(Animator&, const std::string&)> action;

    void onEnter(Animator& animator, const StateInfo& state, int) override {
        note(animator, "+" + state.name);
    }
    void onExit(Animator& animator, const StateInfo& state, int) override {
        note(animator, "-" + state.name);
    }
    // Groups are reported by the hook's own name, because these two calls bring no StateInfo to
    // take one from.
    void onGroupEnter(Animator& animator, int) override { note(animator, "(" + name); }
    void onGroupExit(Animator& animator, int) override { note(animator, ")" + name); }
    void onDestroy() override { ++destroyed; }
    static void describe(Describe<Noter>&);
    inline static int destroyed = 0;

private:
    void note(Animator& animator, const std::string& text) {
        // The text goes into the log before the action runs, so whatever the action sets off is
        // logged after it, and the entry is there even when the action destroys the node.
        log_ += text + " ";
        if (action) action(animator, text);
    }
};
DESCRIBE(Noter) {
    d.base<StateHook>();
    d.field("name", &Noter::name);
}

class Listener : public Scriptlet {
public:
    void hit() { log_ += "hit "; }
    void play(const std::string& sound) { log_ += sound + " "; }
    void start(ClipEvent event) { log_ += event.text + std::to_string(int(event.number)) + " "; }
    void leave() { destroyNow(node()); }
    static void describe(Describe<Listener>&);
};
DESCRIBE(Listener) {
    d.base<Scriptlet>();
    // Clip events find methods by these names. A method may take nothing, the event's text or the
    // whole event: {0, "start", "at", 7} calls start, which logs "at7".
    d.call("hit", &Listener::hit);
    d.call("play", &Listener::play);
    d.call("start", &Listener::start);
    d.call("leave", &Listener::leave);
}

using Kind = Controller::Kind;
using State = Controller::State;

// Makes a new hook on each call, so no two states share one. The count of 4 destroyed hooks for
// block() relies on this.
std::vector<std::shared_ptr<StateHook>> noter(const std::string& name = "") {
    auto hook = std::make_shared<Noter>();
    hook->name = name;
    return {hook};
}
// The text has to be a valid condition, because the result of parse is dereferenced at once.
std::vector<Controller::Condition> when(const char* text) { return {*Controller::Condition::parse(text)}; }

// Scales x and y together and keeps z at 1. Half way through a clip from 1 to 3 the scale reads 2.
Ref<Clip> scaleClip(const std::string& name, double length, float from, float to) {
    auto* clip = new Clip;
    clip->name = name;
    clip->length = length;
    clip->tracks = {{.field = "localScale", .keys = {{0, {from, from, 1}}, {length, {to, to, 1}}}}};
    return clip;
}

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        take();
        Noter::action = {};
        Noter::destroyed = 0;
    }
    // A block: rests, is damaged, dies.
    Ref<Controller> block() {
        auto* controller = new Controller;
        controller->name = "block";
        controller->parameters = {{"damage"}, {"destroy"}, {"lifeCount", Kind::Int, 1}};
        // The state lasts 1 s and its clip 0.5 s. The state's length wins: after half a second the
        // clip is at its middle and the scale is 0.5.
        State death{.name = "Death", .seconds = 1, .clip = scaleClip("death", 0.5, 1, 0), .hooks = noter()};
        death.events = {{0.5, "play", "crack"}, {1, "hit"}};
        // A transition without a from leaves from any state, and at = 1 waits for the state's end.
        // Idle and Gone have neither a clip nor a length, so only Damage and Death count among the
        // controller's clips.
        controller->layers = {{.states = {{.name = "Idle", .seconds = 0, .hooks = noter()},
                                          {.name = "Damage", .seconds = 0.5, .hooks = noter()},
                                          death,
                                          {.name = "Gone", .seconds = 0, .hooks = noter()}},
                               .transitions = {{.to = "Death", .when = when("destroy")},
                                               {.to = "Damage", .when = when("damage")},
                                               {.from = {"Damage"}, .to = "Idle", .at = 1},
                                               {.from = {"Death"}, .to = "Gone", .at = 1}}}};
        return controller;
    }
    Ref<Animator> animate(const Ref<Controller>& controller) {
        auto animator = node->add<Animator>();
        animator->setController(controller);
        return animator;
    }

    // Has to stand before the node: members are built in this order and destroyed in reverse, so
    // the engine is there for as long as the node is held.
    TestEngine engine;
    Ref<SceneNode> node = SceneNode::create("view");
};

TEST_F(AnimatorTest, goesThroughItsStates) {
    auto animator = animate(block());
    node->add<Listener>();
    EXPECT_TRUE(animator->state().is("Idle"));
    EXPECT_EQ(animator->clips().size(), 0u);
    animator->setTrigger("damage");
    // One step does both: it enters the start state and follows the waiting trigger to Damage,
    // which begins at time 0.
    engine.step(0.25);
    EXPECT_EQ(take(), "+Idle -Idle +Damage ");
    EXPECT_EQ(animator->clips().at(0)->name, "Damage");
    engine.step(0.25);
    // State time is a share of the length: 0.25 s of Damage's 0.5 s make 0.5.
    EXPECT_EQ(animator->state().time, 0.5);
    animator->setTrigger("destroy");
    engine.step(0.125);
    EXPECT_EQ(take(), "-Damage +Death ");
    engine.step(0.5);
    EXPECT_EQ(take(), "crack ");
    EXPECT_NEAR(node->localScale().x, 0.5, 1e-5) << "the clip is stretched to the state";
    engine.step(10); // a jump of time
    // Even a jump past the end calls the event there before the state is left, and leaves the clip
    // on its last key.
    EXPECT_EQ(take(), "hit -Death +Gone ");
    EXPECT_EQ(node->localScale(), Vec3(0, 0, 1));
    // The transition has used up the trigger.
    EXPECT_FALSE(animator->getBool("destroy"));
    engine.step(1);
    EXPECT_EQ(take(), "");
}

TEST_F(AnimatorTest, comesBackAsItWasAuthored) {
    auto animator = animate(block());
    node->add<Listener>();
    animator->play("Death", -1, 0.5);
    EXPECT_TRUE(animator->state().is("Death")) << "inside the call";
    engine.step(0.25);
    EXPECT_EQ(take(), "+Death crack ") << "an event at the start of a play counts";
    animator->setInt("lifeCount", 5);
    // Switching the node off puts back the scale and the parameters without calling an exit hook.
    // A trigger set while it is off is kept for the first step afterwards.
    node->setActive(false);
    EXPECT_EQ(node->localScale(), Vec3(1, 1, 1));
    EXPECT_EQ(animator->getInt("lifeCount"), 1);
    animator->setTrigger("damage");
    node->setActive(true);
    engine.step(0.25);
    EXPECT_EQ(take(), "+Idle -Idle +Damage ");

    // Disabling only the component keeps the state. The 10 s do not count, or Damage would have
    // ended.
    animator->setEnabled(false);
    engine.step(10);
    animator->setEnabled(true);
    EXPECT_TRUE(animator->state().is("Damage"));
    node->endLife();
    node->beginLife();
    EXPECT_TRUE(animator->state().is("Idle"));
    destroyNow(node);
    EXPECT_EQ(take(), "");
    EXPECT_EQ(Noter::destroyed, 4);
}

TEST_F(AnimatorTest, dropsTheUpdateThatAHookInterferesWith) {
    auto animator = animate(block());
    node->add<Listener>();
    // The play inside the exit hook takes the place of the change to Damage: no +Damage is logged,
    // and Gone is entered in the next step.
    Noter::action = [](Animator& animator, const std::string& text) {
        if (text == "-Idle") animator.play("Gone");
    };
    animator->setTrigger("damage");
    engine.step(0.25);
    EXPECT_EQ(take(), "+Idle -Idle ");
    engine.step(0.25);
    EXPECT_EQ(take(), "+Gone ");

    // Now the hook destroys the animator in the middle of its own update, which has to stop there
    // without entering Damage.
    Noter::action = [](Animator& animator, const std::string& text) {
        if (text == "-Gone") destroyNow(animator.node());
    };
    animator->setTrigger("damage");
    engine.step(0.25);
    EXPECT_EQ(take(), "-Gone ");
    EXPECT_FALSE(node || animator);
}

TEST_F(AnimatorTest, blendsAndTellsItsGroups) {
    auto* controller = new Controller;
    controller->parameters = {{"walk", Kind::Bool}, {"speed", Kind::Float, 1}};
    State idle{.name = "Idle", .hooks = noter("Idle")};
    // States inside a group are addressed as Idle.Base and Idle.Look, while the transitions below
    // name the group itself.
    idle.states = {{.name = "Base", .loop = true, .clip = scaleClip("base", 1, 1, 1), .hooks = noter()},
                   {.name = "Look", .seconds = 1, .hooks = noter()}};
    idle.start = "Base";
    State walk{.name = "Walk",
               .loop = true,
               .speedParameter = "speed",
               .clip = scaleClip("walk", 1, 3, 3),
               .hooks = noter()};
    controller->layers = {
        {.states = {idle, walk},
         .transitions = {{.from = {"Idle"}, .to = "Walk", .when = when("walk"), .blend = 0.5},
                         {.from = {"Walk"}, .to = "Idle", .when = when("walk:off")}}}};
    auto animator = animate(controller);
    engine.step(0.25);
    EXPECT_EQ(take(), "(Idle +Idle.Base ");
    animator->play("Idle.Look");
    engine.step(0.25);
    EXPECT_EQ(take(), "-Idle.Base +Idle.Look ");
    animator->play("Idle.Base");
    animator->setBool("walk", true);
    // The blend starts in this step. Walk is entered at once, but Idle.Base and its group are left
    // only when the 0.5 is over.
    engine.step(0.25);
    EXPECT_EQ(take(), "-Idle.Look +Idle.Base +Walk ");
    engine.step(0.25);
    EXPECT_TRUE(animator->state().is("Idle.Base") && animator->nextState().is("Walk"));
    EXPECT_NEAR(node->localScale().x, 2, 1e-5) << "half way between the two";
    animator->setFloat("speed", 2);
    engine.step(0.25);
    EXPECT_EQ(take(), "-Idle.Base )Idle ");
    EXPECT_EQ(animator->state().length, 0.5);
    // The first 0.25 s at length 1 gave 0.25. Speed 2 then halves the length to 0.5, so another
    // 0.25 s adds 0.5.
    EXPECT_EQ(animator->state().time, 0.75);
    animator->setBool("walk", false);
    engine.step(0.25);
    EXPECT_EQ(take(), "-Walk (Idle +Idle.Base ");
    EXPECT_TRUE(animator->crossFade("Walk", 0.25));
    EXPECT_TRUE(animator->inTransition());
    engine.step(0.25);
    EXPECT_TRUE(animator->state().is("Walk"));
}

TEST_F(AnimatorTest, takesOtherClips) {
    auto controller = block();
    auto animator = animate(controller);
    auto clips = controller->clips();
    ASSERT_EQ(clips.size(), 2u);
    // Damage has a length but no clip, and is listed as a clip under the state's name, so it can
    // be replaced like any other.
    EXPECT_EQ(clips[0]->name, "Damage");
    animator->setClips({{clips[0], scaleClip("squash", 2, 1, 3)}});
    animator->play("Damage");
    engine.step(1);
    EXPECT_NEAR(node->localScale().x, 2, 1e-5);
    // The replacement brings its own length, so 1 s of 2 s is time 0.5. That share is kept when
    // the replacement is taken away, though the length falls back to 0.5.
    EXPECT_EQ(animator->state().length, 2);
    EXPECT_EQ(animator->clips().at(0)->name, "squash");
    animator->setClips({});
    EXPECT_EQ(animator->state().length, 0.5);
    EXPECT_EQ(animator->state().time, 0.5);
}

TEST_F(AnimatorTest, playsOnAtTimeScaleZero) {
    Lock popup = Time::hold(0);
    auto animator = animate(block());
    animator->setTrigger("damage");
    // A trigger needs no passing time, so Damage is entered even at scale 0. Its end is not
    // reached until realTime is set.
    engine.step(0.25);
    engine.step(1);
    EXPECT_TRUE(animator->state().is("Damage"));
    animator->realTime = true;
    engine.step(1);
    EXPECT_TRUE(animator->state().is("Idle"));
}

TEST_F(AnimatorTest, clipPlayerPlaysByName) {
    node->add<Listener>();
    auto player = node->add<ClipPlayer>();
    Ref<Clip> grow = scaleClip("grow", 1, 1, 3), blink = new Clip;
    grow->events = {{0, "start", "at", 7}, {1, "hit"}};
    blink->name = "blink";
    blink->length = 0.5;
    blink->loop = true;
    blink->events = {{0.25, "hit"}};
    player->clips = {grow, blink};
    // Without a name the first clip is played.
    player->play();
    engine.step(0.5);
    EXPECT_EQ(take(), "at7 ");
    EXPECT_NEAR(node->localScale().x, 2, 1e-5);
    engine.step(2);
    EXPECT_EQ(take(), "hit ");
    EXPECT_FALSE(player->isPlaying());
    EXPECT_TRUE(player->play("blink"));
    // Three rounds of 0.5 s pass in one step, and the event is called in each: at 0.25, 0.75 and
    // 1.25 s.
    engine.step(1.5);
    EXPECT_EQ(take(), "hit hit hit ");
    // An unknown name leaves the running clip alone.
    EXPECT_FALSE(player->play("nothing"));
    EXPECT_TRUE(player->isPlaying());
    node->setActive(false);
    EXPECT_FALSE(player->isPlaying());
}

}
