/*
 * Shows lives and hits as moves of a skeleton. Hits wait in a queue whose first entry is the one
 * playing; the end of each starts the next, and after the last one its idle move runs in a loop.
 * currentIdle_ outlives the queue and decides what is looped, whatever a later change of lives
 * asks for.
 */
#include "presentation/spare/BaseGridSpineElementAnimator.h"

namespace game {

DESCRIBE(BaseGridSpineElementAnimator) {
    using T = BaseGridSpineElementAnimator;
    d.base<Scriptlet>().implements<IBaseAnimatorLifeStateChange, IBaseAnimatorDamageStateChange>();
    d.field("anim", &T::anim);
    d.field("ImmortalAnim", &T::immortalAnim);
    d.field("DamageImmortalAnim", &T::damageImmortalAnim);
    // Makes LifeCount0Anim to LifeCount6Anim and Damage0Anim to Damage5Anim. The temporary T only
    // lends the size of its array.
    auto fields = [&](const std::string& start, auto names) {
        for (size_t i = 0; i < (T().*names).size(); ++i)
            d.field(
                start + std::to_string(i) + "Anim", [=](const T* one) { return (one->*names)[i]; },
                [=](T* one, const std::string& name) { (one->*names)[i] = name; });
    };
    fields("LifeCount", &T::lifeCountAnims);
    fields("Damage", &T::damageAnims);
}

void BaseGridSpineElementAnimator::onEnterStateLifeChange(LifeStates state) {
    size_t lives = size_t(state);
    std::string name = state == LifeStates::Immortal   ? immortalAnim
                       : lives < lifeCountAnims.size() ? lifeCountAnims[lives]
                                                       : "";
    if (!name.empty()) runIdleAnimation(name);
}

void BaseGridSpineElementAnimator::onEnterStateDamageChange(DamageStates state) {
    // The state's value is the index into both arrays: 2 plays damageAnims[2], then loops
    // lifeCountAnims[2]. The test against damageAnims, the shorter one, keeps both in range.
    size_t lives = size_t(state);
    Single hit;
    if (state == DamageStates::DamageImmortal)
        hit = {damageImmortalAnim, immortalAnim};
    else if (lives < damageAnims.size())
        hit = {damageAnims[lives], lifeCountAnims[lives]};
    if (!hit.animation.empty() && !hit.idle.empty()) runSingleAnimation(hit.animation, hit.idle);
}

void BaseGridSpineElementAnimator::play(const std::string& animation, bool loop) {
    auto skeleton = anim.as<Skeletal>();
    skeleton->clear();
    skeleton->set(0, animation, loop);
}

void BaseGridSpineElementAnimator::runSingleAnimation(const std::string& animName,
                                                      const std::string& idleName) {
    auto skeleton = anim.as<Skeletal>();
    if (!skeleton || !skeleton->has(animName)) return; // its end would never come
    singleAnimQueue_.push_back({animName, idleName});
    // An earlier hit is still playing. onAnimationComplete will get to this one, and its listener
    // is already in place.
    if (singleAnimQueue_.size() > 1) return;
    skeleton->completed().add({this, &BaseGridSpineElementAnimator::onAnimationComplete});
    play(animName, false);
}

void BaseGridSpineElementAnimator::runIdleAnimation(const std::string& selectedAnim) {
    if (!singleAnimQueue_.empty() || !anim) return;
    // Once an idle is set, further requests only start it afresh.
    if (currentIdle_.empty()) currentIdle_ = selectedAnim;
    play(currentIdle_, true);
}

void BaseGridSpineElementAnimator::onAnimationComplete(const TrackEntry& entry) {
    // An end that isn't the first hit's must not move the queue on.
    if (singleAnimQueue_.empty() || entry.name != singleAnimQueue_.front().animation) return;
    currentIdle_ = singleAnimQueue_.front().idle;
    // Has to go before runIdleAnimation is called, which does nothing while the queue holds a hit.
    singleAnimQueue_.pop_front();
    if (!singleAnimQueue_.empty()) return play(singleAnimQueue_.front().animation, false);
    anim.as<Skeletal>()->completed().remove({this, &BaseGridSpineElementAnimator::onAnimationComplete});
    runIdleAnimation(currentIdle_);
}

}
