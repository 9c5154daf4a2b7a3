/*
 * Resolves a controller's names into indexes, with one Builder run for each layer. The tree of
 * states and groups becomes a flat list first; then each transition is looked up by name and
 * copied into the exits of the states it leaves. Parameters, clips, clip fields, hooks and faults
 * belong to the plan as a whole, so their indexes hold across layers. A name that can't be
 * resolved leaves a fault, and the build goes on without that part.
 */
#include "engine/motion/ControllerPlan.h"

#include "engine/motion/StateHook.h"

namespace engine {

// Goes through one layer: first all states, then the transitions between them.
class ControllerPlan::Builder {
public:
    // The states have to be complete before the transitions, which look up their ends in targets_
    // and are stored inside the states.
    Builder(ControllerPlan& plan, const Controller::Layer& source, int number)
        : plan_(plan), number_(number) {
        addStates(source.states, "", {});
        if (layer_.states.empty()) {
            fault("", -1, "a layer needs a state");
            return;
        }
        // May name a group too, which gives the state it starts with. An unknown name falls back
        // to state 0.
        layer_.start = source.start.empty() ? 0 : target(source.start);
        if (layer_.start < 0) {
            layer_.start = 0;
            fault("", -1, "there is no state " + source.start + " to start with");
        }
        for (size_t i = 0; i < source.transitions.size(); ++i) addTransition(source.transitions[i], int(i));
        plan_.layers.push_back(std::move(layer_));
    }

private:
    void addStates(const std::vector<Controller::State>& states, const std::string& path,
                   const std::vector<int>& groups) {
        for (const Controller::State& source : states) {
            std::string name = path + source.name;
            // A repeated group is skipped with everything inside it.
            if (targets_.contains(name)) {
                fault(name, -1, "there are two states " + name);
                continue;
            }
            // The next free index. A group takes no place in this list, so its name leads to the
            // first state inside it: after 4 states, "Idle" and its first state "Idle.Base" both
            // get 4.
            targets_[name] = int(layer_.states.size());
            if (source.states.empty())
                addState(source, std::move(name), groups);
            else
                addGroup(source, name, groups);
        }
    }

    // Takes a copy of groups, so that its own index reaches its children but not its neighbours. A
    // start is looked up after the children are in; without one, the name keeps leading to the
    // first state.
    void addGroup(const Controller::State& source, const std::string& name, std::vector<int> groups) {
        groups.push_back(int(layer_.groups.size()));
        layer_.groups.push_back({Controller::hash(name), addHooks(source)});
        addStates(source.states, name + ".", groups);
        if (source.start.empty()) return;
        auto start = targets_.find(name + "." + source.start);
        if (start == targets_.end())
            fault(name, -1, "there is no state " + source.start + " to start with");
        else
            targets_[name] = start->second;
    }

    void addState(const Controller::State& source, std::string name, const std::vector<int>& groups) {
        State state{};
        state.hash = Controller::hash(name);
        // 0 counts as a given time; below 0 the clip's length is taken, or 0 without a clip.
        state.seconds = source.seconds >= 0 ? source.seconds : source.clip ? source.clip->length : 0;
        state.loop = source.loop;
        state.speed = source.speed;
        state.speedParameter = -1;
        if (!source.speedParameter.empty()) {
            state.speedParameter = plan_.parameter(source.speedParameter);
            if (state.speedParameter < 0) fault(name, -1, "there is no parameter " + source.speedParameter);
        }
        state.clip = addClip(source, state.seconds);
        state.events = source.events;
        std::stable_sort(state.events.begin(), state.events.end(), ClipEvent::isEarlier);
        state.groups = groups;
        state.hooks = addHooks(source);
        // Moved last, because the hash and the fault text above still read it.
        state.name = std::move(name);
        layer_.states.push_back(std::move(state));
    }

    int addClip(const Controller::State& source, double seconds) {
        Ref<Clip> clip = source.clip;
        if (!clip && seconds <= 0) return -1;
        if (!clip) {
            clip = new Clip;
            clip->name = source.name;
            clip->length = seconds;
        }
        auto known = std::find(plan_.clips.begin(), plan_.clips.end(), clip);
        if (known == plan_.clips.end()) {
            // insert() gives back a valid iterator even when the list has moved in memory, so the
            // index below is right for new and known clips alike.
            known = plan_.clips.insert(known, clip);
            plan_.fields.add(clip);
        }
        return int(known - plan_.clips.begin());
    }

    std::vector<int> addHooks(const Controller::State& source) {
        std::vector<int> places;
        for (auto& hook : source.hooks) {
            if (!hook) continue; // of a class that this version doesn't know
            places.push_back(int(plan_.hooks.size()));
            plan_.hooks.push_back(hook);
        }
        return places;
    }

    // An unknown target or an unfit condition drops the whole transition, but an unknown origin
    // only itself. As transitions come in the order of the layer, each state's exits keep that
    // order.
    void addTransition(const Controller::Transition& source, int number) {
        Transition transition{target(source.to), {}, source.at, source.blend};
        if (transition.to < 0) return fault("", number, "there is no state " + source.to);
        for (const Controller::Condition& condition : source.when) {
            int parameter = plan_.parameter(condition.parameter);
            if (parameter < 0) return fault("", number, "there is no parameter " + condition.parameter);
            if (!fits(plan_.parameters[parameter].kind, condition.test))
                return fault("", number, condition.parameter + " can't be tested like this");
            transition.when.push_back({parameter, condition.test, condition.value});
        }
        if (source.from.empty())
            for (State& state : layer_.states)
                if (source.again || &state != &layer_.states[transition.to])
                    state.exits.push_back(transition);
        // A group's name covers all states below it. The added dot keeps "Run" from matching
        // "Runner.Fast". A state named here may lead to itself, whatever again says.
        for (const std::string& from : source.from) {
            if (!targets_.contains(from)) {
                fault("", number, "there is no state " + from);
                continue;
            }
            for (State& state : layer_.states)
                if (state.name == from || state.name.starts_with(from + "."))
                    state.exits.push_back(transition);
        }
    }

    // On and Off belong to Bool and the comparisons to numbers: Int with Greater compares false
    // with false and fits, Int with On compares false with true and doesn't.
    static bool fits(Controller::Kind kind, Controller::Test test) {
        using enum Controller::Test;
        if (kind == Controller::Kind::Trigger) return test == On;
        return (kind == Controller::Kind::Bool) == (test == On || test == Off);
    }

    int target(const std::string& name) const {
        auto found = targets_.find(name);
        return found == targets_.end() ? -1 : found->second;
    }

    // number_ is the layer's place in the controller, which can be higher than in the plan, where
    // layers without states are left out.
    void fault(const std::string& state, int transition, std::string text) {
        plan_.faults.push_back({number_, state, transition, std::move(text)});
    }

    ControllerPlan& plan_;
    int number_;
    Layer layer_{};
    std::map<std::string, int> targets_; // states by name, and groups with the state that they start with
};

// The parameters are copied before the layers are built, since the builders look them up here.
ControllerPlan::ControllerPlan(const Controller& controller) : parameters(controller.parameters) {
    for (size_t i = 0; i < controller.layers.size(); ++i) Builder(*this, controller.layers[i], int(i));
}

int ControllerPlan::parameter(std::string_view name) const {
    auto found =
        std::find_if(parameters.begin(), parameters.end(), [&](auto& one) { return one.name == name; });
    return found == parameters.end() ? -1 : int(found - parameters.begin());
}

int ControllerPlan::Layer::find(int hash) const {
    auto found = std::find_if(states.begin(), states.end(), [&](auto& one) { return one.hash == hash; });
    return found == states.end() ? -1 : int(found - states.begin());
}

}
