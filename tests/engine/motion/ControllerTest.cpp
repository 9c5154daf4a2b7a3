#include "engine/motion/ControllerPlan.h"
#include "engine/motion/StateHook.h"
#include "tests/support/TestEngine.h"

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
    for (const char* text : {"", ":on", "open:maybe", "=3", "kind=three"})
        EXPECT_FALSE(Condition::parse(text)) << text;
}

TEST(Controller, tellsWhatIsWrongInIt) {
    TestEngine engine;
    auto* controller = new Controller;
    controller->parameters = {{"show"}, {"kind", Controller::Kind::Int}};
    auto condition = [](const char* text) { return std::vector{*Condition::parse(text)}; };
    controller->layers = {
        {.start = "Nowhere",
         .states = {{.name = "Idle"}, {.name = "Idle"}, {.name = "Talk", .states = {{.name = "Loud"}}}},
         .transitions = {{.from = {"Idle"}, .to = "Talk", .when = condition("show")},
                         {.from = {"Idle"}, .to = "Loud"},
                         {.from = {"Talk"}, .to = "Idle", .when = condition("kind:on")},
                         {.to = "Talk.Loud", .when = condition("hide")}}}};
    std::string faults;
    for (auto& fault : controller->faults())
        faults += fault.state + std::to_string(fault.transition) + ": " + fault.text + "\n";
    EXPECT_EQ(faults, "Idle-1: there are two states Idle\n"
                      "-1: there is no state Nowhere to start with\n"
                      "1: there is no state Loud\n"
                      "2: kind can't be tested like this\n"
                      "3: there is no parameter hide\n");
    auto& layer = controller->plan()->layers.at(0);
    EXPECT_EQ(layer.states.at(0).exits.at(0).to, layer.find(Controller::hash("Talk.Loud")));
}

}
