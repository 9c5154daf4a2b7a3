/*
 * Packs small animator sources written by each test, then loads and plays them in a test engine,
 * or checks the complaints when the sources are wrong. Counting and Bell are the probes: the
 * packed data finds them by the names they describe, and they note which hooks and events reached
 * them. Packing comes first, as the engine is started on the packed folder.
 */
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/motion/StateHook.h"
#include "tests/packer/ContentFolder.h"

#include <gtest/gtest.h>

namespace packer {

using engine::Animator;
using engine::Assets;

// The total is static, so a test can read it without having the hook itself. It also outlasts a
// test and has to be set back.
class Counting : public engine::StateHook {
public:
    int step = 1;
    static inline int entered = 0;
    void onEnter(Animator&, const engine::StateInfo&, int) override { entered += step; }
    static void describe(engine::Describe<Counting>&);
};
DESCRIBE(Counting) {
    d.base<engine::StateHook>();
    d.field("step", &Counting::step);
}

class Bell : public engine::Scriptlet {
public:
    std::string rung;
    void ring(std::string how) { rung += how; }
    static void describe(engine::Describe<Bell>&);
};
DESCRIBE(Bell) {
    d.base<engine::Scriptlet>();
    d.call("Ring", &Bell::ring);
}

TEST(Animators, comeFromTables) {
    ContentFolder content;
    content.write("resources/animators/grow.clip.yaml", R"(
clip: grow
seconds: 1
tracks:
  - {of: ../Icon, field: localScale, keys: [[0, [1, 1, 1]], [1, [3, 3, 1]]]}
  - {field: Animator.realTime, keys: [[0, true]]}
events: [[0.5, Ring, ding]]
)");
    // Grow gives no seconds, so it lasts as long as its clip, 1 second. It is entered when both
    // the trigger and size>0.5 hold.
    content.write("resources/animators/stock.csv", R"(controller,state,seconds,enter,next,events,hooks,clip
thing,Idle,0,,,,,
thing,Grow,,grow & size>0.5,Done,,Counting,grow
thing,Done,0.5,open:on,loop,0.1 Ring dong; 0.2 Ring dang,,
other,Idle,0,,,,,
)");
    EXPECT_EQ(content.pack(), "resources/animators/grow.clip.yaml\nresources/animators/stock.csv");
    engine::TestEngine engine(content.options());
    ASSERT_TRUE(Assets::load<engine::Controller>("animators/other"));
    auto node = engine::SceneNode::create("thing");
    auto icon = engine::SceneNode::create("Icon", node);
    auto bell = node->add<Bell>();
    auto animator = node->add<Animator>();
    animator->setController(Assets::load<engine::Controller>("animators/thing"));
    engine.seconds(0.5);
    EXPECT_TRUE(animator->state(0).is("Idle"));
    // The trigger alone isn't enough, as size isn't set yet, but it stays waiting until the second
    // condition holds.
    animator->setTrigger("grow");
    engine.seconds(0.5);
    EXPECT_TRUE(animator->state(0).is("Idle"));
    animator->setFloat("size", 1);
    // At 0.75 of the clip the scale is about 1 + 2 * 0.75 = 2.5, and ding at 0.5 has rung once.
    engine.seconds(0.75);
    EXPECT_TRUE(animator->state(0).is("Grow"));
    EXPECT_GT(icon->localScale().x, 2);
    EXPECT_TRUE(animator->realTime);
    EXPECT_EQ(Counting::entered, 1);
    EXPECT_EQ(bell->rung, "ding");
    // About 1.35 seconds since Grow began: it ended at 1, so Done has run for 0.35, past dong at
    // 0.1 and dang at 0.2 but short of its next round at 0.5.
    engine.seconds(0.6);
    EXPECT_TRUE(animator->state(0).is("Done"));
    EXPECT_EQ(bell->rung, "dingdongdang");
}

TEST(Animators, comeFromControllersOfTheirOwn) {
    ContentFolder content;
    content.write("resources/animators/fly.controller.yaml", R"(
controller: fly
parameters: {damage: trigger, lives: 2, speed: 2.0, calm: true}
layers:
  - start: Idle
    states:
      Out: {}
      Idle:
        start: Low
        states:
          High: {seconds: 1}
          Low: {seconds: 1, loop: true, speed: speed}
      Damage: {seconds: 0.4, hooks: [{Counting: {step: 10}}]}
    transitions:
      - {from: any, to: Damage, when: [damage, lives>0]}
      - {from: Damage, to: Idle, at: 1, blend: 0.1}
)");
    EXPECT_EQ(content.pack(), "resources/animators/fly.controller.yaml");
    engine::TestEngine engine(content.options());
    auto animator = engine::SceneNode::create("fly")->add<Animator>();
    animator->setController(Assets::load<engine::Controller>("animators/fly"));
    Counting::entered = 0;
    EXPECT_EQ(animator->getInt("lives"), 2);
    engine.seconds(0.5);
    EXPECT_TRUE(animator->state(0).is("Idle.Low"));
    // Half a second at the parameter speed of 2 makes 1 second of the state's own time.
    EXPECT_NEAR(animator->state(0).time, 1, 0.1);
    animator->setTrigger("damage");
    engine.seconds(0.25);
    EXPECT_EQ(Counting::entered, 10);
    // Damage began 0.75 seconds ago, so its 0.4 and the blend of 0.1 are over. Going to Idle means
    // going to its start, Low.
    engine.seconds(0.5);
    EXPECT_TRUE(animator->state(0).is("Idle.Low"));
}

TEST(Animators, areRefusedWithThePlaceOfTheMistake) {
    ContentFolder content;
    content.write("resources/a.clip.yaml", R"(clip: a
seconds: 1
tracks:
  - {of: .., field: localScale, keys: [[0, big]]}
  - {of: .., field: size, keys: []}
  - {of: .., field: Nothing.size, keys: []}
  - {of: .., field: localScale, keys: [[2, [1, 1, 1]]]}
)");
    content.write("resources/stock.csv", R"(controller,state,seconds,enter,next,events,hooks,clip
a,Idle,0,,Nowhere,,,
a,Move,,go,,,,
a,Stop,1,kind=big,,,,
b,Idle,1,,,,Unheard,
b,Fly,,go,,,,missing
)");
    content.write("resources/b.controller.yaml", R"(controller: b
layers:
  - states: {Idle: {}}
    transitions:
      - {from: Idle, to: Idle, when: [unheard]}
)");
    content.expectErrors({
        "a.clip.yaml:4: wanted [x, y, z], got \"big\"",
        "a.clip.yaml:5: SceneNode has no field size",
        "a.clip.yaml:6: there is no component Nothing",
        "a.clip.yaml:1: the clip ends before its last key or event",
        "stock.csv:2: there is no state Nowhere",
        "stock.csv:3: Move needs its seconds, or a clip",
        "stock.csv:4: \"kind=big\" is no condition",
        "stock.csv:5: wanted a StateHook, got \"Unheard\"",
        "stock.csv:6: there is no Clip missing",
        "b.controller.yaml:5: there is no parameter unheard",
    });
}

}
