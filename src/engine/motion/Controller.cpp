/*
 * Reads conditions from text, hashes names and turns a controller's content into the plan that
 * state machines run by. plan() makes it once and keeps it; clips() reads from that one, while
 * faults() builds its own. The rest describes the fields.
 */
#include "engine/motion/Controller.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/motion/ControllerPlan.h"
#include "engine/motion/StateHook.h"

namespace engine {

// Reads "speed > 0.5" as a comparison, "door" and "door:on" as On, "door:off" as Off, and gives
// nothing for text of neither form. Nothing is trimmed beside the colon, so "door: off" gives
// nothing.
std::optional<Controller::Condition> Controller::Condition::parse(std::string_view text) {
    struct Form {
        std::string_view sign;
        Test test;
    };
    // "!=" has to be tried before "=", which is part of it: "hp!=3" would else test a parameter
    // "hp!" for being 3.
    static constexpr Form forms[] = {
        {"!=", Test::NotEqual}, {"=", Test::Equal}, {">", Test::Greater}, {"<", Test::Less}};
    std::string all = Text::trim(text);
    for (auto [sign, test] : forms) {
        size_t at = all.find(sign);
        if (at == all.npos) continue;
        auto value = Text::parse<double>(all.substr(at + sign.size()));
        if (!at || !value) return {};
        return Condition{Text::trim(all.substr(0, at)), test, *value};
    }
    size_t colon = all.find(':');
    std::string flag = colon == all.npos ? "on" : all.substr(colon + 1);
    if (all.empty() || colon == 0 || (flag != "on" && flag != "off")) return {};
    return Condition{all.substr(0, colon), flag == "on" ? Test::On : Test::Off};
}

std::vector<Ref<Clip>> Controller::clips() { return plan()->clips; }

// Builds a plan for this call alone, so it judges the content as it is now, leaves plan_ as it was
// and doesn't repeat the warnings of plan().
std::vector<Controller::Fault> Controller::faults() { return ControllerPlan(*this).faults; }

int Controller::hash(std::string_view name) {
    uint32_t hash = 2166136261u;
    // This is FNV-1a with 32 bits, which wraps around by design. Without the cast, letters above
    // 127 would hash differently where char is signed. The result may be negative.
    for (char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
    return int(hash);
}

std::shared_ptr<const ControllerPlan> Controller::plan() {
    if (!plan_) {
        plan_ = std::make_shared<ControllerPlan>(*this);
        // Logged only when the plan is made, so animators that share a controller don't repeat the
        // warnings.
        for (const Fault& fault : plan_->faults) Log::warning(fault.text, name);
    }
    return plan_;
}

DESCRIBE_ENUM(Controller::Kind, Trigger, Bool, Int, Float);
DESCRIBE_ENUM(Controller::Test, On, Off, Equal, NotEqual, Greater, Less);

DESCRIBE(Controller::Parameter) {
    d.field("name", &Controller::Parameter::name);
    d.field("kind", &Controller::Parameter::kind);
    d.field("value", &Controller::Parameter::value);
}

DESCRIBE(Controller::Condition) {
    d.field("parameter", &Controller::Condition::parameter);
    d.field("test", &Controller::Condition::test);
    d.field("value", &Controller::Condition::value);
}

DESCRIBE(Controller::Transition) {
    d.field("from", &Controller::Transition::from);
    d.field("to", &Controller::Transition::to);
    d.field("when", &Controller::Transition::when);
    d.field("at", &Controller::Transition::at);
    d.field("blend", &Controller::Transition::blend);
    d.field("again", &Controller::Transition::again);
}

// A state has states and a start of its own, as a layer has, so states can nest.
DESCRIBE(Controller::State) {
    d.field("name", &Controller::State::name);
    d.field("seconds", &Controller::State::seconds);
    d.field("loop", &Controller::State::loop);
    d.field("speed", &Controller::State::speed);
    d.field("speedParameter", &Controller::State::speedParameter);
    d.field("clip", &Controller::State::clip);
    d.field("events", &Controller::State::events);
    d.field("hooks", &Controller::State::hooks);
    d.field("states", &Controller::State::states);
    d.field("start", &Controller::State::start);
}

DESCRIBE(Controller::Layer) {
    d.field("start", &Controller::Layer::start);
    d.field("states", &Controller::Layer::states);
    d.field("transitions", &Controller::Layer::transitions);
}

DESCRIBE(Controller) {
    d.base<Asset>();
    d.field("parameters", &Controller::parameters);
    d.field("layers", &Controller::layers);
}

DESCRIBE(StateHook) {}

}
