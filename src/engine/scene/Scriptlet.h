// A component of a scene node. Game code derives from it and overrides the hooks that it needs:
//
//   onCreate      once, when the node is first active in the tree, also when the component is disabled
//   onEnable      each time component and tree become active together
//   onStart       once, in the start pass before the first onFrame
//   onFrame …     every frame (every fixed step) while enabled and started
//   onDisable     on disabling, on deactivation of the node or an ancestor, before destruction; only after onEnable
//   onDestroy     once, at removal; only after an onCreate
//
// What a hook throws is logged, and the hook counts as done. Hooks are plain virtual functions: who overrides one
// calls the base's where it matters.
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"

namespace engine {

class SceneNode;

class Scriptlet : public Object {
public:
    Ref<SceneNode> node() const; // throws AbsentObject once the component is destroyed

    bool isEnabled() const { return enabled_; }
    void setEnabled(bool enabled);
    bool isActive() const; // enabled, on a node that is active in the tree

    // Runs the first step inside the call. The routine ends for good when this component is disabled, deactivated
    // or destroyed, when its present life ends, and also with `life`, if one is given.
    StartedSteplet startSteplet(Steplet routine);
    StartedSteplet startSteplet(Steplet routine, LifeRef<Object> life);
    void stopSteplet(const Steplet& routine);
    void stopAllSteplets();

    // Hears an event until onDisable when called in onEnable, otherwise until onDestroy.
    template<class... Args>
    void listen(Event<Args...>& event, std::type_identity_t<Action<Args...>> handler) {
        event.addUntil(listening(), std::move(handler));
    }

    virtual void onCreate() {}
    virtual void onEnable() {}
    virtual void onStart() {}
    virtual void onFrame() {}
    virtual void onLateFrame() {}
    virtual void onFixedStep() {}
    virtual void onGui() {}
    virtual void onDisable() {}
    virtual void onDestroy() {}
    virtual void onPause(bool) {}
    virtual void onFocus(bool) {}
    virtual void onQuit() {}
    // For components of the engine that play by themselves. Comes after routines and tweens, from the frame of the
    // creation on, also before the start hook.
    virtual void onMotion() {}

    static void describe(Describe<Scriptlet>& d);

    // The hooks of the frame's passes that a class overrides, as bits: no pass asks the other classes.
    enum Hook { Frame, LateFrame, FixedStep, Gui, Motion, HookCount };
    template<class T> static constexpr unsigned hooksOf();

protected:
    // For components of the engine. Disabled ones get it, too, and Removed also comes to those never created.
    enum class NodeChange { Activated, Deactivated, NewLife, Removed };
    virtual void onNodeChange(NodeChange) {}
    // False: the component isn't added, with a log line.
    virtual bool fits(const SceneNode&) const { return true; }

private:
    friend class SceneNode;
    friend class World;
    friend class Routines;
    friend class TreeCopy;
    template<class T> friend T* componentAs(Scriptlet* component);

    StartedSteplet start(Steplet routine, LifeRef<Object> life, bool hasLife);
    std::weak_ptr<const void> listening();

    SceneNode* node_ = nullptr;
    const Type* type_ = nullptr;
    Scriptlet* copy_ = nullptr; // while a tree is copied: the copy of this one
    long age_ = 0;              // place in the order of creation hooks; 0: not created yet
    int slot_ = -1;             // place among the components of its type in the world
    int routines_ = 0;          // running on this one
    bool enabled_ = true;
    bool isOn_ = false; // onEnable ran, onDisable didn't yet
    bool isStarted_ = false;
    bool isEnding_ = false;                            // is being removed; see also the node's
    bool isEnabling_ = false;                          // in onEnable
    std::shared_ptr<const void> whileOn_, whileThere_; // what listens ends with them; made when first needed
};

template<class T> constexpr unsigned Scriptlet::hooksOf() {
    // The type of &T::onFrame names the class that has it. One that isn't public was overridden.
    constexpr auto bit = []<class Owner>(void (Owner::*)(), Hook hook) {
        return std::same_as<Owner, Scriptlet> ? 0u : 1u << hook;
    };
    unsigned hooks = 0;
    if constexpr (requires { &T::onFrame; })
        hooks |= bit(&T::onFrame, Frame);
    else
        hooks |= 1u << Frame;
    if constexpr (requires { &T::onLateFrame; })
        hooks |= bit(&T::onLateFrame, LateFrame);
    else
        hooks |= 1u << LateFrame;
    if constexpr (requires { &T::onFixedStep; })
        hooks |= bit(&T::onFixedStep, FixedStep);
    else
        hooks |= 1u << FixedStep;
    if constexpr (requires { &T::onGui; })
        hooks |= bit(&T::onGui, Gui);
    else
        hooks |= 1u << Gui;
    if constexpr (requires { &T::onMotion; })
        hooks |= bit(&T::onMotion, Motion);
    else
        hooks |= 1u << Motion;
    return hooks;
}

// A dynamic_cast at the price of a table look-up. T: a component class or an interface. Main thread.
template<class T> T* componentAs(Scriptlet* component) {
    constexpr int unknown = std::numeric_limits<int>::min(), none = std::numeric_limits<int>::max();
    static std::vector<int> offsets; // of the T in a component, by the component's type
    size_t index = component->type_->index();
    if (index >= offsets.size()) offsets.resize(index + 64, unknown);
    int& offset = offsets[index];
    if (offset == unknown) {
        auto* found = dynamic_cast<T*>(component);
        offset = found ? int(reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component)) : none;
    }
    return offset == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + offset);
}

}
