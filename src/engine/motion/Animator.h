// A state machine on a node: it moves the node and what is below it through clips, calls operations at their events,
// and tells state hooks. It runs alike with and without a display.
//
// It is in its start state as soon as it exists. Once a frame, also at time scale 0: time advances, the events that
// were passed are raised, the state's hooks are updated, then transitions are tried, at most one a layer. Events are
// operations of the components on its node.
//
// Parameters may be set at any time; a trigger waits until a transition uses it or it is reset. What an animated value
// was before comes back with rebind() and when the node is switched off; so do the defaults and the start state,
// without exit hooks. A disabled animator is frozen and keeps everything. A value whose clip stands still, or that no
// present clip changes, is left alone.
//
// States are named with their groups, without the layer: "IdleSubtree.BaseIdle". For an unknown parameter, state or
// layer there is a warning and no effect.
#pragma once

#include "engine/motion/Controller.h"
#include "engine/motion/StateHook.h"
#include "engine/motion/StateInfo.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class StateMachine;

class Animator : public Scriptlet {
public:
    bool realTime = false; // by the unscaled clock
    bool warnings = true;

    void setTrigger(std::string_view name);
    void resetTrigger(std::string_view name);
    void setBool(std::string_view name, bool value);
    void setInt(std::string_view name, int value);
    void setFloat(std::string_view name, float value);
    bool getBool(std::string_view name);
    int getInt(std::string_view name);
    float getFloat(std::string_view name);
    bool has(std::string_view name);
    const std::vector<Controller::Parameter>& parameters();

    // Changes state() inside the call; the hooks run in the next update, those of groups don't. Layer -1: the first
    // that has the state. `from` is a share of its length; events before it aren't raised.
    bool play(std::string_view state, int layer = -1, float from = 0) {
        return play(hash(state), layer, from);
    }
    bool play(int hash, int layer = -1, float from = 0);
    // Blends over a share of the present state's length.
    bool crossFade(std::string_view state, float share, int layer = -1);

    int layerCount();
    StateInfo state(int layer = 0);     // while it blends: the old one
    StateInfo nextState(int layer = 0); // while it blends
    bool inTransition(int layer = 0) { return nextState(layer).hash; }
    bool hasState(int layer, int hash);
    std::vector<Ref<Clip>> clips(int layer = 0); // of the present state; none when that takes no time
    void setWeight(int layer, float weight);     // 0 keeps the layer from moving anything
    static int hash(std::string_view text) { return Controller::hash(text); }

    void rebind();
    Ref<Controller> controller() const { return controller_; }
    void setController(Ref<Controller> controller); // starts afresh
    // Old clips and what plays in their place, with its own length. Takes back what was replaced before.
    void setClips(const std::unordered_map<Ref<Clip>, Ref<Clip>>& replacements);

    template<class T> std::vector<Ref<T>> hooks() {
        std::vector<Ref<T>> found;
        for (auto& hook : allHooks())
            if (auto match = hook.template as<T>()) found.push_back(match);
        return found;
    }
    std::vector<Ref<StateHook>> allHooks();

    void onMotion() override;
    void onDisable() override;
    static void describe(Describe<Animator>&);

protected:
    void onNodeChange(NodeChange change) override;

private:
    std::shared_ptr<StateMachine> machine(); // null without a controller
    double* parameter(std::string_view name, std::initializer_list<Controller::Kind> kinds);
    std::pair<int, int> find(int hash, int layer); // layer and state; -1: none
    bool hasLayer(int layer);
    double clock() const;
    void warn(const std::string& text) const;

    Ref<Controller> controller_;
    std::shared_ptr<StateMachine> machine_; // made when it is needed first
};

}
