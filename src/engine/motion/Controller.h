// What an Animator can do: the states of a thing and what leads from one to another. A plain description, from
// content or built in code: make one, fill its members, use it. They are read when the first animator needs them.
//
// States are named with their groups, without the layer: "IdleSubtree.BaseIdle". Transitions are tried in their
// order. Where one leads to a group, it leads to the group's start.
#pragma once

#include "engine/motion/Clip.h"

namespace engine {

class ControllerPlan;
class StateHook;

class Controller : public Asset {
public:
    enum class Kind { Trigger, Bool, Int, Float };
    struct Parameter {
        std::string name = {};
        Kind kind = Kind::Trigger;
        double value = 0; // the default
        static void describe(Describe<Parameter>&);
    };

    enum class Test { On, Off, Equal, NotEqual, Greater, Less };
    struct Condition {
        std::string parameter = {};
        Test test = Test::On; // a trigger is tested for On, and used up by the transition
        double value = 0;
        // "show", "open:on", "open:off", "kind=3", "kind!=3", "speed>0.5", "speed<0.5"; nothing for anything else.
        static std::optional<Condition> parse(std::string_view text);
        static void describe(Describe<Condition>&);
    };
    struct Transition {
        std::vector<std::string> from = {}; // states and groups; none: from any state but the target itself
        std::string to = {};
        std::vector<Condition> when = {}; // all of them
        double at = 0;                    // the share of the state that must be over
        double blend = 0;                 // seconds
        bool again = false;               // may lead from any state back into the same one
        static void describe(Describe<Transition>&);
    };

    struct State {
        std::string name = {}; // without its groups
        double seconds = -1;   // a clip is stretched to it; below 0: as long as the clip
        bool loop = false;     // so does a clip that loops
        double speed = 1;
        std::string speedParameter = {}; // if there is one, the speed is its value
        Ref<Clip> clip = {}; // without one, a state that takes time plays an empty clip of its name
        std::vector<ClipEvent> events = {};
        std::vector<std::shared_ptr<StateHook>> hooks = {};
        std::vector<State> states = {}; // makes it a group, which has only a name, hooks and a start
        std::string start = {};         // of a group, without its name; empty: the first state
        static void describe(Describe<State>&);
    };
    struct Layer {
        std::string start = {}; // empty: the first state
        std::vector<State> states = {};
        std::vector<Transition> transitions = {};
        static void describe(Describe<Layer>&);
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;

    std::vector<Ref<Clip>> clips(); // in the order of the states, each once

    // What is wrong in its members; an animator leaves out those states and transitions.
    struct Fault {
        int layer;
        std::string state; // its full name; empty: a transition
        int transition;    // its place in the layer's list
        std::string text = {};
    };
    std::vector<Fault> faults();

    // Of a state's or group's name; the same in every build.
    static int hash(std::string_view name);

    // For animators: the same with all names resolved.
    std::shared_ptr<const ControllerPlan> plan();

    static void describe(Describe<Controller>&);

private:
    std::shared_ptr<const ControllerPlan> plan_;
};

}
