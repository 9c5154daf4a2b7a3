// What an Animator does with its controller.
//
// State hooks are queued and run by update(): those of a transition at once, those of play() in the next one. If a
// hook or an event interferes (replays, rebinds, disables or destroys), the rest of the update is dropped.
#pragma once

#include "engine/motion/ControllerPlan.h"
#include "engine/motion/Playhead.h"
#include "engine/motion/Pose.h"
#include "engine/motion/StateInfo.h"

namespace engine {

class Animator;

class StateMachine {
public:
    StateMachine(Animator& animator, std::shared_ptr<const ControllerPlan> plan);
    ~StateMachine();
    StateMachine(const StateMachine&) = delete;

    void createHooks();
    void begin(double clock); // the node was switched on
    void update(double clock, double delta);
    void reset(double clock); // to the authored pose, the defaults and the start states, without exit hooks
    void interfere() { isDisturbed_ = true; }
    void end();

    void play(int layer, int state, double from, double clock);
    void crossFade(int layer, int state, double share, double clock);
    void setClips(const std::unordered_map<Ref<Clip>, Ref<Clip>>& replacements);

    StateInfo state(int layer) const { return info(layers_[layer].now, layer); }
    StateInfo nextState(int layer) const { return info(layers_[layer].next, layer); }
    Ref<Clip> clip(int layer) const;

    const ControllerPlan& plan() const { return *plan_; }
    const std::vector<Ref<StateHook>>& hooks() const { return hooks_; }

    std::vector<double> values; // of the parameters
    std::vector<float> weights; // of the layers

private:
    struct Play {
        int state = -1; // none
        Playhead head;
        bool isEntered = false; // its enter hook ran
    };
    enum class Call { Enter, Exit, GroupEnter, GroupExit };
    struct Due {
        Call call;
        Play play;
        int group = -1;
    };
    struct Layer {
        Play now, next;   // next: while it blends
        double blend = 0; // seconds
        Playhead blended;
        std::vector<Due> due;
        std::pair<int, double> shown{-1, 0}; // state and time of the pose that was last written
    };

    // These give false when the rest of the update is to be dropped.
    bool updateLayer(int layer, double clock, double delta);
    bool runDue(int layer);
    bool run(const Due& due, int layer);
    template<class Code> bool callHooks(const std::vector<int>& places, const Code& code);
    bool raiseEvents(Play& play, int layer);
    bool takeTransition(int layer, double clock);

    void leave(Layer& layer);
    void queueGroups(int layer, Call call, const Play& of, const Play& butNotOf);
    bool isMet(const ControllerPlan::Transition& transition, const Play& play, int layer) const;
    void showPose(int layer);

    const ControllerPlan::State& planned(const Play& play, int layer) const {
        return plan_->layers[layer].states[play.state];
    }
    double length(const ControllerPlan::State& state) const; // seconds at speed 1
    double speed(const ControllerPlan::State& state) const;
    bool loops(const ControllerPlan::State& state) const;
    double clipTime(const Play& play, int layer) const;
    StateInfo info(const Play& play, int layer) const;

    Animator& animator_;
    std::shared_ptr<const ControllerPlan> plan_;
    std::shared_ptr<const ClipFields> fields_;
    Pose pose_;
    std::vector<Ref<Clip>> clips_; // what plays in place of the plan's
    std::vector<Layer> layers_;
    std::vector<Ref<StateHook>> hooks_;
    bool isDisturbed_ = false;
};

}
