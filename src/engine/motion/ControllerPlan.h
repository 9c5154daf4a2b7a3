// A Controller with all names resolved, shared by its animators. It stays whole when the controller is unloaded.
#pragma once

#include "engine/motion/ClipFields.h"
#include "engine/motion/Controller.h"

namespace engine {

class ControllerPlan {
public:
    explicit ControllerPlan(const Controller& controller);

    struct Condition {
        int parameter;
        Controller::Test test;
        double value;
    };
    struct Transition {
        int to;
        std::vector<Condition> when;
        double at, blend;
    };
    struct State {
        std::string name;
        int hash;
        double seconds;
        bool loop;
        double speed;
        int speedParameter; // -1: none
        int clip;           // its place in clips; -1: none
        std::vector<ClipEvent> events;
        std::vector<int> groups; // from the outermost on
        std::vector<int> hooks;
        std::vector<Transition> exits; // in the order in which they are tried
    };
    struct Group {
        int hash;
        std::vector<int> hooks;
    };
    struct Layer {
        int start;
        std::vector<State> states;
        std::vector<Group> groups;
        int find(int hash) const; // a state; -1: none
    };

    int parameter(std::string_view name) const; // -1: none

    std::vector<Controller::Parameter> parameters;
    std::vector<Layer> layers; // those that have states
    std::vector<std::shared_ptr<StateHook>> hooks;
    std::vector<Ref<Clip>> clips; // each once
    ClipFields fields;
    std::vector<Controller::Fault> faults;

private:
    class Builder;
};

}
