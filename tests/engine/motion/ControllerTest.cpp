/*
 * Checks controllers as data: how the text of a condition is read, how faults are reported, and
 * how a controller comes out of a pack. A controller is turned into a plan, in which transitions
 * appear as exits of the states they leave and hooks are gathered in one list. The tests look into
 * that plan and play nothing.
 */
#include "engine/assets/Bundle.h"
#include "engine/assets/PackWriter.h"
#include "engine/motion/ControllerPlan.h"
#include "engine/motion/StateHook.h"
#include "tests/support/TestEngine.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace engine {

using Condition = Controller::Condition;
using Check = Controller::Test;

TEST(Controller, readsConditions) {
    struct Case {
        const char* text;
        const char* parameter;
        Check test;
        double value;
    };
    // A bare name tests for On, while a word after a colon or a sign chooses another test. On and
    // Off leave the value at 0, and spaces around the parts are ignored.
    for (auto [text, parameter, test, value] :
         std::initializer_list<Case>{{"show", "show", Check::On, 0},
                                     {" open:off ", "open", Check::Off, 0},
                                     {"kind=3", "kind", Check::Equal, 3},
                                     {"kind != -1", "kind", Check::NotEqual, -1},
                                     {"speed>0.5", "speed", Check::Greater, 0.5}}) {
        auto condition = Condition::parse(text);
        ASSERT_TRUE(condition) << text;
        EXPECT_EQ(condition->parameter, parameter);
        EXPECT_EQ(condition->test, test) << text;
        EXPECT_EQ(condition->value, value) << text;
    }
    // A missing name, an unknown word or a value that is no number gives no condition at all.
    for (const char* text : {"", ":on", "open:maybe", "=3", "kind=three"})
        EXPECT_FALSE(Condition::parse(text)) << text;
}

TEST(Controller, tellsWhatIsWrongInIt) {
    TestEngine engine;
    auto* controller = new Controller;
    controller->parameters = {{"show"}, {"kind", Controller::Kind::Int}};
    auto condition = [](const char* text) { return std::vector{*Condition::parse(text)}; };
    // The first transition is in order, the other three are not. Loud exists, but inside Talk, so
    // only Talk.Loud names it.
    controller->layers = {
        {.start = "Nowhere",
         .states = {{.name = "Idle"}, {.name = "Idle"}, {.name = "Talk", .states = {{.name = "Loud"}}}},
         .transitions = {{.from = {"Idle"}, .to = "Talk", .when = condition("show")},
                         {.from = {"Idle"}, .to = "Loud"},
                         {.from = {"Talk"}, .to = "Idle", .when = condition("kind:on")},
                         {.to = "Talk.Loud", .when = condition("hide")}}}};
    std::string faults;
    // The number is the transition's place, counted from 0, or -1 when the fault is not about a
    // transition. "Idle-1" is thus the state Idle and no transition.
    for (auto& fault : controller->faults())
        faults += fault.state + std::to_string(fault.transition) + ": " + fault.text + "\n";
    EXPECT_EQ(faults, "Idle-1: there are two states Idle\n"
                      "-1: there is no state Nowhere to start with\n"
                      "1: there is no state Loud\n"
                      "2: kind can't be tested like this\n"
                      "3: there is no parameter hide\n");
    // Faults do not keep the plan from being made. The transition to the group Talk arrives at the
    // state inside it, which is looked up by the hash of its full name.
    auto& layer = controller->plan()->layers.at(0);
    EXPECT_EQ(layer.states.at(0).exits.at(0).to, layer.find(Controller::hash("Talk.Loud")));
}

class Bell : public StateHook {
public:
    std::vector<int> tones;
    static void describe(Describe<Bell>&);
};
DESCRIBE(Bell) {
    d.base<StateHook>();
    d.field("tones", &Bell::tones);
}

TEST(Controller, comesFromPackedData) {
    using Map = Data::Map;
    using List = Data::List;
    TestEngine engine;
    std::string file = testing::TempDir() + "controller_test_" + std::to_string(getpid());
    PackWriter pack(file, "test");
    pack.add({"ring.clip", "Clip",
              Map{{"length", 2.0}, {"events", List{Map{{"time", 1}, {"operation", "ring"}}}}}});
    // Each hook is a map from its class to its fields. Gong is no known class and has to drop out
    // without a fault.
    Data hooks = List{Map{{"Bell", Map{{"tones", List{1, 2}}}}}, Map{{"Gong", Map()}}};
    Data ring = Map{{"name", "Ring"}, {"clip", AssetLink{"ring.clip"}}, {"hooks", hooks}};
    Data condition = Map{{"parameter", "isOpen"}, {"test", "Off"}};
    // Ring is the only state, so this transition leads from Ring back to itself; the plan has to
    // hold it as an exit.
    Data transition = Map{{"to", "Ring"}, {"when", List{condition}}, {"again", true}};
    pack.add({"door.controller", "Controller",
              Map{{"parameters", List{Map{{"name", "isOpen"}, {"kind", "Bool"}, {"value", 1}}}},
                  {"layers", List{Map{{"states", List{ring}}, {"transitions", List{transition}}}}}}});
    pack.finish();
    auto controller = Bundle::open(file)->load<Controller>("door");
    ASSERT_TRUE(controller);
    EXPECT_TRUE(controller->faults().empty());
    auto plan = controller->plan();
    auto& state = plan->layers.at(0).states.at(0);
    // The state names no length, so it takes the 2 s of its clip.
    EXPECT_EQ(state.seconds, 2);
    EXPECT_EQ(state.exits.size(), 1u);
    ASSERT_EQ(plan->hooks.size(), 1u) << "one of an unknown class is left out";
    // The cast to a reference throws if the hook is of another class, so a wrong type fails here.
    EXPECT_EQ(dynamic_cast<Bell&>(*plan->hooks[0]).tones, (std::vector{1, 2}));
    EXPECT_EQ(controller->clips().at(0)->events.at(0).operation, "ring");
    std::filesystem::remove(file);
}

}
