#include "level/boosts/BoostSwitcher.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/ResourceUserData.h"
#include "level/Events.h"
#include "models/config/FMResourcesController.h"

namespace game {

DESCRIBE(BoostSwitcher) { d.base<Scriptlet>(); }

namespace {

std::string levelTitle() {
    auto session = S::di<BaseInGameCycleController>();
    return session && session->currentLvl() ? session->currentLvl()->title() : "";
}

}

void BoostSwitcher::onCreate() {
    SceneComponentProvider::registerComponent<BoostSwitcher>(this);
    boosts_ = node()->allInChildren<Boost>();
    for (auto& boost : boosts_) follow(boost);
}

void BoostSwitcher::follow(const Ref<Boost>& boost) {
    boost->activateEventHandler.add(
        {this, [this](const Ref<Boost>& one) { activateBoostEventHandler.raise(one); }});
    boost->deactivateEventHandler.add(
        {this, [this](const Ref<Boost>& one) { deactivateBoostEventHandler.raise(one); }});
    boost->breakEventHandler.add({this, [this](const Ref<Boost>& one) { boostBreakEvent.raise(one); }});
    boost->usingEventHandler.add({this, &BoostSwitcher::onUsing});
    boost->actionCompleteEvent.add({this, &BoostSwitcher::onActionComplete});
}

Ref<Boost> BoostSwitcher::boostFor(const std::string& resource) const {
    auto found =
        std::ranges::find_if(boosts_, [&](auto& boost) { return boost->skillModelName == resource; });
    return found == boosts_.end() ? nullptr : *found;
}

Ref<Boost> BoostSwitcher::currentActivatedBoost() const {
    auto found = std::ranges::find_if(boosts_, [](auto& boost) { return boost && boost->isActive(); });
    return found == boosts_.end() ? nullptr : *found;
}

bool BoostSwitcher::isLocked(const Boost& boost) const {
    auto skill = skills_.find(boost.skillModelName);
    return lock_.isLocked() || (skill != skills_.end() && skill->second.isLocked());
}

bool BoostSwitcher::isOpen(const Boost& boost) const {
    if (boost.isDebugBoost() || !boost.skill()) return true;
    auto session = S::di<BaseInGameCycleController>();
    return D::i<BaseResourcesController>()->isSkillAvailable(boost.skillModelName) ||
           session->currentLvl()->calcLvlNumber() + 1 >=
               FMResourcesController::getUnlockingLvlNumber(boost.skillModelName);
}

Lock BoostSwitcher::lockBoosts() {
    if (auto armed = currentActivatedBoost()) armed->deactivate();
    return lock_.lock();
}

bool BoostSwitcher::activateBoost(const Ref<Boost>& boost) {
    auto session = S::di<BaseInGameCycleController>();
    if (isLocked(*boost) || !isOpen(*boost) || !session || !session->isUserInterventionAwaiting() ||
        session->isSomethingHappening())
        return false;
    auto armed = currentActivatedBoost();
    if (armed) armed->deactivate();
    return armed != boost && tryActivateBoost(boost);
}

bool BoostSwitcher::tryActivateBoost(const Ref<Boost>& boost) {
    if (!boost) return false;
    notify(BoostClicked{boost->skillModelName, levelTitle(), boost->isPreInGameBoost,
                        boost->isAutoActivatedBoost});
    auto skill = boost->isDebugBoost() ? nullptr : boost->skill();
    auto owned = skill ? skill->resourceUserData() : nullptr;
    if (skill && (!owned || (!owned->isInfinited() && owned->value() + owned->waitingChange <= 0))) {
        failureBoostUsingEventHandler.raise(boost);
        return false;
    }
    boost->activate();
    return true;
}

// Somebody else has taken the board: the tool goes back.
void BoostSwitcher::onFrame() {
    auto armed = currentActivatedBoost();
    auto session = S::di<BaseInGameCycleController>();
    if (armed && !armed->isAutoActivatedBoost && session && !session->isUserInterventionAwaiting())
        armed->deactivate();
}

void BoostSwitcher::onUsing(const Ref<Boost>& boost) {
    boostUsingEventHandler.raise(boost);
    boost->deactivate();
    Use use;
    use.boost = boost;
    use.skill = boost->isDebugBoost() ? nullptr : boost->skill();
    if (use.skill) {
        auto owned = use.skill->resourceUserData();
        use.price = owned->createModificationsOnSkillUsing();
        use.amount = use.price.empty() ? 0 : 1;
        owned->waitingChange -= use.amount;
        use.locks.push_back(lockSkill(boost->skillModelName));
    }
    auto session = S::di<BaseInGameCycleController>();
    if (session) use.locks.push_back(session->lockInput());
    int amount = use.amount;
    uses_.push_back(std::move(use));
    if (!boost->isDebugBoost())
        notify(BoostUsed{boost->skillModelName, levelTitle(), boost->isPreInGameBoost,
                         boost->isAutoActivatedBoost, amount});
    if (session && !boost->isPreInGameBoost) {
        session->actionSequenceStarted.raise();
        session->finishStep(UserIntervention::boostUsing);
    }
}

void BoostSwitcher::onActionComplete(const Ref<Boost>& boost) {
    auto use = std::ranges::find(uses_, boost, &Use::boost);
    if (use == uses_.end()) return;
    pay(*use);
    uses_.erase(use);
    boostActionCompleteEvent.raise(boost);
}

void BoostSwitcher::pay(Use& use) {
    if (!use.skill) return;
    use.skill->resourceUserData()->waitingChange += use.amount;
    if (isDelayed_)
        std::ranges::copy(use.price, std::back_inserter(delayed_));
    else if (auto resources = D::i<BaseResourcesController>(); resources && !use.price.empty())
        resources->applyModifications(use.price);
}

void BoostSwitcher::applyDelayedModifications() {
    isDelayed_ = false;
    auto resources = D::i<BaseResourcesController>();
    if (resources && !delayed_.empty()) resources->applyModifications(std::exchange(delayed_, {}));
}

void BoostSwitcher::onDestroy() {
    for (auto& use : uses_) pay(use);
}

}
