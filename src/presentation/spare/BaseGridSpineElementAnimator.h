// An element with a skeleton. Each number of lives has a move that goes on and on, each hit one that plays once; hits in
// quick succession are shown one after the other. A hit whose moves aren't named shows nothing.
#pragma once

#include "engine/motion/Skeletal.h"
#include "presentation/spare/ElementAnimatorStates.h"

namespace game {

class BaseGridSpineElementAnimator : public Scriptlet,
                                     public virtual IBaseAnimatorLifeStateChange,
                                     public virtual IBaseAnimatorDamageStateChange {
public:
    Ref<Scriptlet> anim; // the Skeleton
    std::string immortalAnim, damageImmortalAnim;
    std::array<std::string, 7> lifeCountAnims; // by the lives that are left
    std::array<std::string, 6> damageAnims;    // by the same after the hit

    void onEnterStateLifeChange(LifeStates state) override;
    void onExitStateLifeChange(LifeStates) override {}
    void onEnterStateDamageChange(DamageStates state) override;
    void onExitStateDamageChange(DamageStates) override {}

    void runSingleAnimation(const std::string& animName, const std::string& idleName); // that follows it
    void runIdleAnimation(const std::string& selectedAnim); // the first one stays until a hit brings another

    static void describe(Describe<BaseGridSpineElementAnimator>&);

private:
    struct Single {
        std::string animation, idle;
    };
    void play(const std::string& animation, bool loop);
    void onAnimationComplete(const TrackEntry& entry);

    std::deque<Single> singleAnimQueue_; // the first one plays
    std::string currentIdle_;
};

}
