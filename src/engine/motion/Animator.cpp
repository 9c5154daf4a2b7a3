/*
 * Lets other code steer a state machine by names and hashes, and drives that machine from the
 * frames and changes of its node. The machine is made when it is first needed; parameters are then
 * written straight into its values, and onMotion() hands it the clock and the step. parameter(),
 * find() and hasLayer() make the machine if need be, so machine_ isn't null after a hit. Without a
 * controller there is no machine, and these lookups fail with a plain result.
 */
#include "engine/motion/Animator.h"

#include "engine/base/Log.h"
#include "engine/motion/StateMachine.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace engine {

using Kind = Controller::Kind;

std::shared_ptr<StateMachine> Animator::machine() {
    if (!machine_ && controller_) {
        machine_ = std::make_shared<StateMachine>(*this, controller_->plan());
        // machine_ is set before the hooks are made, so a hook that asks this animator meets the
        // same machine instead of starting another. The temporary pointer keeps the machine alive
        // even if a hook replaces the controller meanwhile.
        std::shared_ptr(machine_)->createHooks();
    }
    return machine_;
}

double Animator::clock() const { return realTime ? Time::unscaled() : Time::now(); }

void Animator::warn(const std::string& text) const {
    if (warnings) Log::warning(text, controller_ ? "Animator " + controller_->name : "Animator");
}

// Gives the address of the value inside the machine, or null after a warning when the name is
// unknown or the kind isn't listed. The machine owns the value and goes with the controller, so
// use the pointer at once and don't keep it.
double* Animator::parameter(std::string_view name, std::initializer_list<Kind> kinds) {
    auto machine = this->machine();
    int place = machine ? machine->plan().parameter(name) : -1;
    if (place < 0) {
        warn("no parameter " + std::string(name));
        return nullptr;
    }
    if (std::find(kinds.begin(), kinds.end(), machine->plan().parameters[place].kind) == kinds.end()) {
        warn("the parameter " + std::string(name) + " is of another kind");
        return nullptr;
    }
    return &machine->values[place];
}

void Animator::setTrigger(std::string_view name) {
    if (double* value = parameter(name, {Kind::Trigger})) *value = 1;
}
void Animator::resetTrigger(std::string_view name) {
    if (double* value = parameter(name, {Kind::Trigger})) *value = 0;
}
void Animator::setBool(std::string_view name, bool on) {
    if (double* value = parameter(name, {Kind::Bool})) *value = on;
}
void Animator::setInt(std::string_view name, int number) {
    if (double* value = parameter(name, {Kind::Int, Kind::Float})) *value = number;
}
void Animator::setFloat(std::string_view name, float number) {
    if (double* value = parameter(name, {Kind::Int, Kind::Float})) *value = number;
}
bool Animator::getBool(std::string_view name) {
    double* value = parameter(name, {Kind::Bool, Kind::Trigger});
    return value && *value != 0;
}
// Cuts towards zero: 2.7 gives 2 and -2.7 gives -2.
int Animator::getInt(std::string_view name) { return int(getFloat(name)); }
float Animator::getFloat(std::string_view name) {
    double* value = parameter(name, {Kind::Int, Kind::Float});
    return value ? float(*value) : 0;
}

bool Animator::has(std::string_view name) {
    auto machine = this->machine();
    return machine && machine->plan().parameter(name) >= 0;
}

const std::vector<Controller::Parameter>& Animator::parameters() {
    static const std::vector<Controller::Parameter> none;
    return controller_ ? controller_->parameters : none;
}

std::pair<int, int> Animator::find(int hash, int layer) {
    auto machine = this->machine();
    int count = machine ? int(machine->plan().layers.size()) : 0;
    for (int i = 0; i < count; ++i)
        if (int state = layer < 0 || layer == i ? machine->plan().layers[i].find(hash) : -1; state >= 0)
            return {i, state};
    return {-1, -1};
}

bool Animator::play(int hash, int layer, float from) {
    auto [place, state] = find(hash, layer);
    if (state < 0)
        warn("no such state");
    else
        machine_->play(place, state, from, clock());
    return state >= 0;
}

bool Animator::crossFade(std::string_view name, float share, int layer) {
    auto [place, state] = find(hash(name), layer);
    if (state < 0)
        warn("no state " + std::string(name));
    else
        machine_->crossFade(place, state, share, clock());
    return state >= 0;
}

int Animator::layerCount() {
    auto machine = this->machine();
    return machine ? int(machine->plan().layers.size()) : 0;
}

bool Animator::hasLayer(int layer) {
    if (layer >= 0 && layer < layerCount()) return true;
    warn("no layer " + std::to_string(layer));
    return false;
}

StateInfo Animator::state(int layer) { return hasLayer(layer) ? machine_->state(layer) : StateInfo(); }
StateInfo Animator::nextState(int layer) {
    return hasLayer(layer) ? machine_->nextState(layer) : StateInfo();
}
// find() would take a negative layer for all of them, so it is refused here.
bool Animator::hasState(int layer, int hash) { return layer >= 0 && find(hash, layer).second >= 0; }

std::vector<Ref<Clip>> Animator::clips(int layer) {
    if (!hasLayer(layer)) return {};
    Ref<Clip> clip = machine_->clip(layer);
    return clip ? std::vector{clip} : std::vector<Ref<Clip>>();
}

void Animator::setWeight(int layer, float weight) {
    if (hasLayer(layer)) machine_->weights[layer] = weight;
}

void Animator::rebind() {
    // Takes machine_ and not machine(): where none was made there is nothing to bring back.
    if (auto machine = machine_) machine->reset(clock());
}

void Animator::setController(Ref<Controller> controller) {
    if (controller == controller_) return;
    controller_ = std::move(controller);
    // The old machine is taken out first, so that calls into this animator during its reset no
    // longer reach it. It is reset and ended before the new one begins below.
    if (auto old = std::exchange(machine_, nullptr)) {
        old->reset(0);
        old->end();
    }
    if (isActive()) onNodeChange(NodeChange::Activated);
}

void Animator::setClips(const std::unordered_map<Ref<Clip>, Ref<Clip>>& replacements) {
    if (auto machine = this->machine()) machine->setClips(replacements);
}

std::vector<Ref<StateHook>> Animator::allHooks() {
    auto machine = this->machine();
    return machine ? machine->hooks() : std::vector<Ref<StateHook>>();
}

void Animator::onMotion() {
    auto machine = this->machine();
    if (machine && isActive()) // a new hook may have ended that
        machine->update(clock(), realTime ? Time::unscaledDelta() : Time::delta());
}

void Animator::onNodeChange(NodeChange change) {
    // Only activation may make a machine here; a node that is switched off or removed without one
    // doesn't need it.
    auto machine = change == NodeChange::Activated ? this->machine() : machine_;
    if (!machine) return;
    if (change == NodeChange::Activated)
        machine->begin(clock());
    else if (change == NodeChange::Removed)
        machine->end();
    else
        machine->reset(clock());
}

void Animator::onDisable() {
    if (machine_) machine_->interfere();
}

DESCRIBE(Animator) {
    d.base<Scriptlet>();
    d.field("controller", &Animator::controller, &Animator::setController);
    d.field("realTime", &Animator::realTime);
    d.field("warnings", &Animator::warnings);
}

}
