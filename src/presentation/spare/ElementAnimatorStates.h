// How the animator of an element tells what shows it how many lives are left, and which of them a hit takes: hooks on the
// animator's states call the components of its node, and relays pass that on to others.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"
#include "engine/scene/SceneNode.h"

namespace game {

enum class LifeStates {
    Immortal = -1,
    LifeCount0,
    LifeCount1,
    LifeCount2,
    LifeCount3,
    LifeCount4,
    LifeCount5,
    LifeCount6,
    Unknown = 100
};
enum class DamageStates {
    DamageImmortal = -1,
    Damage0,
    Damage1,
    Damage2,
    Damage3,
    Damage4,
    Damage5,
    Unknown = 100
};

struct BaseAnimatorLifeStates {
    static std::string getStateName(LifeStates state);
    static LifeStates getStateByName(const std::string& name); // Unknown when there is none
};

class IBaseAnimatorLifeStateChange {
public:
    virtual ~IBaseAnimatorLifeStateChange() = default;
    virtual void onEnterStateLifeChange(LifeStates state) = 0;
    virtual void onExitStateLifeChange(LifeStates state) = 0;
};

class IBaseAnimatorDamageStateChange {
public:
    virtual ~IBaseAnimatorDamageStateChange() = default;
    virtual void onEnterStateDamageChange(DamageStates state) = 0;
    virtual void onExitStateDamageChange(DamageStates state) = 0;
};

class BaseAnimatorLifeStateSelector : public StateHook {
public:
    LifeStates currentState = LifeStates::Unknown;

    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    void onExit(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<BaseAnimatorLifeStateSelector>&);
};

class BaseAnimatorDamageStateSelector : public StateHook {
public:
    DamageStates currentState = DamageStates::Unknown;

    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    void onExit(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<BaseAnimatorDamageStateSelector>&);
};

// Marks the state in which an element goes.
class BaseAnimatorDestroyStateSelector : public StateHook {
public:
    static void describe(Describe<BaseAnimatorDestroyStateSelector>&);
};

class BaseAnimatorLifeStateChangeController : public Scriptlet, public virtual IBaseAnimatorLifeStateChange {
public:
    std::vector<Ref<Scriptlet>> listeners; // others than IBaseAnimatorLifeStateChange are skipped

    void onEnterStateLifeChange(LifeStates state) override;
    void onExitStateLifeChange(LifeStates state) override;
    static void describe(Describe<BaseAnimatorLifeStateChangeController>&);
};

class BaseAnimatorDamageStateChangeController : public Scriptlet,
                                                public virtual IBaseAnimatorDamageStateChange {
public:
    std::vector<Ref<Scriptlet>> listeners; // others than IBaseAnimatorDamageStateChange are skipped

    void onEnterStateDamageChange(DamageStates state) override;
    void onExitStateDamageChange(DamageStates state) override;
    static void describe(Describe<BaseAnimatorDamageStateChangeController>&);
};

}
