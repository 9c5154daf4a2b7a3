/*
 * Plays the layers of a controller plan on an animator's node. An update takes them in order: a
 * layer runs its queued hooks, moves its playheads, writes the pose, raises events, calls the
 * update hooks and then takes a transition or ends a blend. Parameter values, clips and hooks are
 * shared by the layers. play() and the like change a layer, queue hooks and mark the update as
 * disturbed, upon which the steps give false up to update(). createHooks() has to come before the
 * first update, as the plan refers to hooks by their index in its list.
 */
#include "engine/motion/StateMachine.h"

#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"

namespace engine {

namespace {

// Copies the described fields into a new object of the same type, so animators that share a plan
// don't share what its hooks remember.
Ref<StateHook> copyOf(const StateHook& authored) {
    const Type& type = Type::of(authored);
    auto* copy = static_cast<StateHook*>(type.make());
    if (!copy) {
        Log::error("a state hook needs a description: " + type.name());
        return {};
    }
    const Described* from = &authored;
    Described* to = copy;
    for (const Field* field : type.fields()) field->copy(to, from);
    return copy;
}

}

StateMachine::StateMachine(Animator& animator, std::shared_ptr<const ControllerPlan> plan)
    : weights(plan->layers.size(), 1), animator_(animator), plan_(std::move(plan)),
      fields_(plan_, &plan_->fields), pose_(*animator.node(), *fields_), clips_(plan_->clips),
      layers_(plan_->layers.size()) {
    reset(0);
}

void StateMachine::createHooks() {
    // A hook that couldn't be made stays in the list as null, or the indexes after it would shift.
    for (auto& hook : plan_->hooks) hooks_.push_back(copyOf(*hook));
    for (auto& hook : std::vector(hooks_))
        if (hook) guarded([&] { hook->onCreate(animator_); });
}

StateMachine::~StateMachine() { end(); }

void StateMachine::end() {
    interfere();
    // The list is emptied before the first onDestroy, so a second end(), such as the destructor's,
    // finds nothing to destroy again.
    for (auto& hook : std::exchange(hooks_, {})) {
        if (!hook) continue;
        guarded([&] { hook->onDestroy(); });
        Object::end(hook.get());
    }
}

void StateMachine::reset(double clock) {
    interfere();
    values.clear();
    for (auto& parameter : plan_->parameters) values.push_back(parameter.value);
    for (int i = 0; i < int(layers_.size()); ++i) {
        Layer& layer = layers_[i] = {};
        layer.now = {plan_->layers[i].start, Playhead(0, clock)};
        queueGroups(i, Call::GroupEnter, layer.now, {});
        layer.due.push_back({Call::Enter, layer.now});
    }
    pose_.restore();
}

void StateMachine::begin(double clock) {
    for (Layer& layer : layers_) layer.now.head.begin(clock);
}

void StateMachine::update(double clock, double delta) {
    isDisturbed_ = false;
    for (int i = 0; i < int(layers_.size()); ++i)
        if (!updateLayer(i, clock, delta)) return;
}

bool StateMachine::updateLayer(int number, double clock, double delta) {
    Layer& layer = layers_[number];
    if (!runDue(number)) return false;
    auto update = [&](StateHook& hook, const StateInfo& state) { hook.onUpdate(animator_, state, number); };
    for (Play* play : {&layer.now, &layer.next})
        if (play->state >= 0) play->head.advance(clock, delta, speed(planned(*play, number)));
    layer.blended.advance(clock, delta, 1);
    // Written ahead of events and hooks, so they meet the pose of this moment and what they change
    // in it isn't overwritten in the same step.
    showPose(number);
    if (isDisturbed_) return false;
    for (Play* play : {&layer.now, &layer.next})
        if (play->state >= 0 && !raiseEvents(*play, number)) return false;
    for (Play* play : {&layer.now, &layer.next}) {
        if (play->state < 0 || planned(*play, number).hooks.empty()) continue;
        StateInfo state = info(*play, number);
        if (!callHooks(planned(*play, number).hooks, [&](StateHook& hook) { update(hook, state); }))
            return false;
    }
    if (layer.next.state < 0) return takeTransition(number, clock);
    if (!layer.blended.hasReached(layer.blend)) return true;
    // The queue holds copies of the plays, so now can be replaced before its exit hooks run.
    layer.due.push_back({Call::Exit, layer.now});
    queueGroups(number, Call::GroupExit, layer.now, layer.next);
    layer.now = std::exchange(layer.next, {});
    return runDue(number);
}

bool StateMachine::runDue(int number) {
    auto& due = layers_[number].due;
    while (!due.empty()) {
        if (isDisturbed_) return false;
        // Taken off the queue before it runs, since its hook may add to the queue or clear it.
        // What a disturbance leaves in it waits for the next update.
        Due first = std::move(due.front());
        due.erase(due.begin());
        if (!run(first, number)) return false;
    }
    return true;
}

bool StateMachine::run(const Due& due, int number) {
    Layer& layer = layers_[number];
    if (due.group >= 0) {
        auto& group = plan_->layers[number].groups[due.group];
        return callHooks(group.hooks, [&](StateHook& hook) {
            if (due.call == Call::GroupEnter)
                hook.onGroupEnter(animator_, group.hash);
            else
                hook.onGroupExit(animator_, group.hash);
        });
    }
    // due.play is a copy, so the mark goes on the layer's own play: next if now was entered
    // before. It is set ahead of the hook, so that a play() from inside onEnter queues the
    // matching onExit.
    if (due.call == Call::Enter) (layer.now.isEntered ? layer.next : layer.now).isEntered = true;
    auto& hooks = planned(due.play, number).hooks;
    if (hooks.empty()) return true;
    StateInfo state = info(due.play, number);
    return callHooks(hooks, [&](StateHook& hook) {
        if (due.call == Call::Enter)
            hook.onEnter(animator_, state, number);
        else
            hook.onExit(animator_, state, number);
    });
}

template<class Code> bool StateMachine::callHooks(const std::vector<int>& places, const Code& code) {
    for (int place : places) {
        // Holds its own Ref, as the hook may empty hooks_ through end(); the test below then keeps
        // the loop from indexing that list again.
        Ref<StateHook> hook = hooks_[place];
        if (hook) guarded([&] { code(*hook); });
        if (isDisturbed_) return false;
    }
    return true;
}

bool StateMachine::raiseEvents(Play& play, int number) {
    auto& state = planned(play, number);
    static const std::vector<ClipEvent> none;
    Ref<Clip> clip = state.clip < 0 ? Ref<Clip>() : clips_[state.clip];
    double length = this->length(state);
    // Event times are stretched to the state's length: in a state of 3 s, a clip of 2 s has the
    // factor 1.5, so its event at 1 s is due at 1.5 s. The state's own events are scaled from its
    // planned seconds.
    auto events = play.head.takeEvents(
        {{clip ? clip->events : none, clip && clip->length > 0 ? length / clip->length : 1},
         {state.events, state.seconds > 0 ? length / state.seconds : 1}},
        length, loops(state));
    for (const ClipEvent& event : events) {
        event.raise(*animator_.node());
        if (isDisturbed_) return false;
    }
    return !isDisturbed_;
}

bool StateMachine::takeTransition(int number, double clock) {
    Layer& layer = layers_[number];
    auto& exits = planned(layer.now, number).exits;
    auto exit =
        std::find_if(exits.begin(), exits.end(), [&](auto& one) { return isMet(one, layer.now, number); });
    if (exit == exits.end()) return true;
    // Triggers are used up only by the exit that is taken. Values belong to all layers, so a layer
    // further on no longer sees them in this update.
    for (auto& condition : exit->when)
        if (plan_->parameters[condition.parameter].kind == Controller::Kind::Trigger)
            values[condition.parameter] = 0;

    Play target{exit->to, Playhead(0, clock)};
    // With a blend of 0.2 s the target's enter hooks run now, and the old state's exit hooks once
    // updateLayer() finds the 0.2 s over. Without a blend the exits are queued first and all run
    // now.
    if (exit->blend > 0) {
        layer.next = target;
        layer.blend = exit->blend;
        layer.blended = Playhead(0, clock);
    } else {
        layer.due.push_back({Call::Exit, layer.now});
        queueGroups(number, Call::GroupExit, layer.now, target);
    }
    queueGroups(number, Call::GroupEnter, target, layer.now);
    layer.due.push_back({Call::Enter, target});
    // now can't be replaced earlier, as the queueing above reads the old state from it. The
    // target's pose is written at once instead of in the next update.
    if (exit->blend <= 0) {
        layer.now = target;
        showPose(number);
    }
    return runDue(number);
}

bool StateMachine::isMet(const ControllerPlan::Transition& transition, const Play& play, int number) const {
    // at counts in lengths: 0.9 in a state of 2 s is reached at 1.8 s of its playhead. With 0 and
    // no conditions the exit is taken at once.
    if (transition.at > 0 && !play.head.hasReached(transition.at * length(planned(play, number))))
        return false;
    return std::all_of(transition.when.begin(), transition.when.end(), [&](auto& condition) {
        double value = values[condition.parameter];
        switch (condition.test) {
        case Controller::Test::On:
            return value != 0;
        case Controller::Test::Off:
            return value == 0;
        case Controller::Test::Equal:
            return value == condition.value;
        case Controller::Test::NotEqual:
            return value != condition.value;
        case Controller::Test::Greater:
            return value > condition.value;
        default:
            return value < condition.value;
        }
    });
}

// The groups of one state that the other isn't in; inner ones are left first.
void StateMachine::queueGroups(int number, Call call, const Play& of, const Play& butNotOf) {
    // A copy, as the plan must keep its order. Going from a state in groups A and B to one in A
    // and C queues the exit of B and the enter of C; A is left alone.
    auto groups = planned(of, number).groups;
    if (call == Call::GroupExit) std::reverse(groups.begin(), groups.end());
    for (int group : groups) {
        auto contains = [&](const std::vector<int>& others) {
            return std::find(others.begin(), others.end(), group) != others.end();
        };
        if (butNotOf.state < 0 || !contains(planned(butNotOf, number).groups))
            layers_[number].due.push_back({call, of, group});
    }
}

// What was never entered isn't left either.
void StateMachine::leave(Layer& layer) {
    interfere();
    // Exits already queued stay. After play(B) and play(C) in a row from an entered A, the queue
    // is exit A, enter C: B was never marked as entered and leaves no trace.
    std::erase_if(layer.due,
                  [](const Due& due) { return due.call == Call::Enter || due.call == Call::GroupEnter; });
    for (Play* play : {&layer.now, &layer.next})
        if (play->isEntered) layer.due.push_back({Call::Exit, *play});
    layer.next = {};
}

void StateMachine::play(int number, int state, double from, double clock) {
    Layer& layer = layers_[number];
    leave(layer);
    layer.now = {state, Playhead(from * length(plan_->layers[number].states[state]), clock)};
    layer.shown = {-1, 0};
    layer.due.push_back({Call::Enter, layer.now});
}

void StateMachine::crossFade(int number, int state, double share, double clock) {
    Layer& layer = layers_[number];
    // The share is of the length at the present speed: 2 s at speed 2 last 1 s, so a share of 0.25
    // blends for 0.25 s.
    double blend = share * info(layer.now, number).length;
    if (blend <= 0) return play(number, state, 0, clock);
    interfere();
    // A blend under way is given up: its target is left, while now remains what is blended from.
    if (layer.next.isEntered) layer.due.push_back({Call::Exit, layer.next});
    layer.next = {state, Playhead(0, clock)};
    layer.blend = blend;
    layer.blended = Playhead(0, clock);
    queueGroups(number, Call::GroupEnter, layer.next, layer.now);
    layer.due.push_back({Call::Enter, layer.next});
}

void StateMachine::setClips(const std::unordered_map<Ref<Clip>, Ref<Clip>>& replacements) {
    std::vector<double> before;
    for (int i = 0; i < int(layers_.size()); ++i) before.push_back(length(planned(layers_[i].now, i)));
    // The present fields may belong to the plan, so the new clips are added to a copy.
    auto fields = std::make_shared<ClipFields>(*fields_);
    for (size_t i = 0; i < clips_.size(); ++i) {
        auto found = replacements.find(plan_->clips[i]);
        clips_[i] = found != replacements.end() && found->second ? found->second : plan_->clips[i];
        fields->add(clips_[i]);
    }
    fields_ = fields;
    pose_.include(*animator_.node(), *fields_);
    for (int i = 0; i < int(layers_.size()); ++i) {
        Layer& layer = layers_[i];
        // Keeps the share that was played: from 1 s of 2 s, a new length of 4 s moves the playhead
        // to 2 s.
        if (before[i] > 0) layer.now.head.stretch(length(planned(layer.now, i)) / before[i]);
        layer.shown = {-1, 0};
    }
}

void StateMachine::showPose(int number) {
    Layer& layer = layers_[number];
    if (weights[number] <= 0) return;
    auto fields = fields_; // a setter may change the clips
    Ref<Clip> clip = this->clip(number);
    double time = clipTime(layer.now, number);
    if (layer.next.state < 0) {
        // What stands still isn't written again, so that code may change it.
        std::pair shown{layer.now.state, time};
        if (clip && std::exchange(layer.shown, shown) != shown) pose_.show(*fields, *clip, time);
        return;
    }
    layer.shown = {-1, 0};
    int place = planned(layer.next, number).clip;
    Ref<Clip> next = place < 0 ? Ref<Clip>() : clips_[place];
    double nextTime = clipTime(layer.next, number);
    // 0.1 s into a blend of 0.4 s gives 0.25. An update may go past the end, hence the cap; blend
    // is above 0 whenever next is set.
    float share = float(std::min(layer.blended.time() / layer.blend, 1.0));
    if (clip && next)
        pose_.mix(*fields, *clip, time, *next, nextTime, share);
    else if (clip || next)
        pose_.show(*fields, clip ? *clip : *next, clip ? time : nextTime);
}

Ref<Clip> StateMachine::clip(int layer) const {
    int place = planned(layers_[layer].now, layer).clip;
    return place < 0 ? Ref<Clip>() : clips_[place];
}

double StateMachine::length(const ControllerPlan::State& state) const {
    bool isReplaced =
        state.clip >= 0 && clips_[state.clip] && !(clips_[state.clip] == plan_->clips[state.clip]);
    return isReplaced ? clips_[state.clip]->length : state.seconds;
}

double StateMachine::speed(const ControllerPlan::State& state) const {
    return std::max(state.speedParameter < 0 ? state.speed : values[state.speedParameter], 0.0);
}

bool StateMachine::loops(const ControllerPlan::State& state) const {
    return state.loop || (state.clip >= 0 && clips_[state.clip] && clips_[state.clip]->loop);
}

double StateMachine::clipTime(const Play& play, int number) const {
    auto& state = planned(play, number);
    double length = this->length(state);
    if (length <= 0 || state.clip < 0 || !clips_[state.clip]) return 0;
    // In a looping state of 3 s with a clip of 2 s, 4.5 s on the playhead wrap to 1.5 s, which is
    // 1 s of the clip. Without a loop the time stays at the end, where showPose() stops writing.
    double time = loops(state) ? std::fmod(play.head.time(), length) : std::min(play.head.time(), length);
    return time * clips_[state.clip]->length / length;
}

StateInfo StateMachine::info(const Play& play, int number) const {
    if (play.state < 0) return {};
    auto& state = planned(play, number);
    double length = this->length(state), speed = this->speed(state);
    // Only the length is divided by the speed: 2 s at speed 2 with the playhead at 1 s give a
    // length of 1 s and a time of 0.5.
    return {state.name, state.hash, speed > 0 ? length / speed : length,
            length > 0 ? play.head.time() / length : play.head.time(), loops(state)};
}

}
