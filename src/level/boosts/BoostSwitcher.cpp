/*
 * Arms boosts and keeps account of each use from its start to its payment. A boost reports its
 * use, onUsing() stores a Use with its price and locks, and onActionComplete() takes it out again
 * and pays it or puts it among the delayed ones. Meanwhile the amount stands in waitingChange;
 * each stored Use has to be released exactly once, or the counters stay wrong. Delayed ones are
 * paid when a step finishes or another second has been spent.
 */
#include "level/boosts/BoostSwitcher.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/ResourceUserData.h"
#include "level/Events.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/FMResourcesController.h"

namespace game {

DESCRIBE(BoostSwitcher) { d.base<Scriptlet>(); }

namespace {

std::string levelTitle() {
    auto session = S::di<BaseInGameCycleController>();
    return session && session->currentLvl() ? session->currentLvl()->title() : "";
}

// In a level against the clock.
int secondsSpent(const BaseInGameCycleController& session) {
    // Stays 0 in a level that has no resource counted in seconds, so there only a finished step
    // ends the delay.
    int spent = 0;
    for (auto& resource : session.currentInGameResources())
        if (resource->isSeconds()) spent += resource->totalSpent();
    return spent;
}

}

void BoostSwitcher::onCreate() {
    SceneComponentProvider::registerComponent<BoostSwitcher>(this);
    // Gathered once; a boost added to the node later is not followed.
    boosts_ = node()->allInChildren<Boost>();
    for (auto& boost : boosts_) follow(boost);
}

void BoostSwitcher::follow(const Ref<Boost>& boost) {
    boost->activateEventHandler.add(
        {this, [this](const Ref<Boost>& one) { activateBoostEventHandler.raise(one); }});
    boost->deactivateEventHandler.add(
        {this, [this](const Ref<Boost>& one) { deactivateBoostEventHandler.raise(one); }});
    boost->breakEventHandler.add({this, [this](const Ref<Boost>& one) { boostBreakEvent.raise(one); }});
    // These two change the accounts as well: boostUsingEventHandler is raised before that,
    // boostActionCompleteEvent after it.
    boost->usingEventHandler.add({this, &BoostSwitcher::onUsing});
    boost->actionCompleteEvent.add({this, &BoostSwitcher::onActionComplete});
}

Ref<Boost> BoostSwitcher::boostFor(const std::string& resource) const {
    // The first match wins; an empty name finds the first boost that is free.
    auto found =
        std::ranges::find_if(boosts_, [&](auto& boost) { return boost->skillModelName == resource; });
    return found == boosts_.end() ? nullptr : *found;
}

Ref<Boost> BoostSwitcher::currentActivatedBoost() const {
    auto found = std::ranges::find_if(boosts_, [](auto& boost) { return boost && boost->isActive(); });
    return found == boosts_.end() ? nullptr : *found;
}

bool BoostSwitcher::isLocked(const Boost& boost) const {
    // Searched with find(), because operator[] would add an entry for each name that is asked.
    auto skill = skills_.find(boost.skillModelName);
    return lock_.isLocked() || (skill != skills_.end() && skill->second.isLocked());
}

bool BoostSwitcher::isOpen(const Boost& boost) const {
    if (boost.isDebugBoost() || !boost.skill() || opened_.contains(boost.skillModelName)) return true;
    auto session = S::di<BaseInGameCycleController>();
    if (!session) return false; // the level comes or goes
    // Either the resource is available already, or the level's number has reached the unlocking
    // one: with 12 needed, level 12 opens it and 11 doesn't.
    return D::i<BaseResourcesController>()->isSkillAvailable(boost.skillModelName) ||
           RuxaLevelManager::getOpeningNumber(*session->currentLvl()) >=
               FMResourcesController::getUnlockingLvlNumber(boost.skillModelName);
}

Lock BoostSwitcher::lockBoosts() {
    // Whatever is armed goes first, as the lock only turns away later calls of activateBoost();
    // tryActivateBoost() doesn't ask for it.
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
    // A press on the button of the armed boost only puts it away, and the answer is false.
    return armed != boost && tryActivateBoost(boost);
}

bool BoostSwitcher::tryActivateBoost(const Ref<Boost>& boost, bool isLent) {
    if (!boost) return false;
    // Set before activate(), since a boost that acts at once is used within that call and
    // setPrice() looks here.
    lent_ = isLent ? boost : nullptr;
    // Clicks are told even if the player turns out to have none left.
    notify(BoostClicked{boost->skillModelName, levelTitle(), boost->isPreInGameBoost,
                        boost->isAutoActivatedBoost});
    auto skill = boost->isDebugBoost() || isLent ? nullptr : boost->skill();
    auto owned = skill ? skill->resourceUserData() : nullptr;
    // An infinite resource passes with a balance of 0; one without user data counts as used up.
    if (skill && (!owned || (!owned->isInfinited() && owned->balance() <= 0))) {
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
    // Boosts armed by the game stay, as they don't depend on the player having the board.
    if (armed && !armed->isAutoActivatedBoost && session && !session->isUserInterventionAwaiting())
        armed->deactivate();
    if (isDelayed_ && session && secondsSpent(*session) > secondsBefore_) applyDelayedModifications();
}

void BoostSwitcher::onUsing(const Ref<Boost>& boost) {
    boostUsingEventHandler.raise(boost);
    // Disarmed while its action still runs, so that another boost can be armed; the stored Use
    // carries on the account.
    boost->deactivate();
    bool isNews = !boost->isDebugBoost() && !boost->skillModelName.empty(); // not what the game itself gives
    // isTold says whether pay() may keep silent. During a delay it is false for boosts with a
    // resource, so their news goes out with the payment.
    Use use{
        .boost = boost,
        .news = {boost->skillModelName, levelTitle(), boost->isPreInGameBoost, boost->isAutoActivatedBoost},
        .isTold = !isDelayed_ || !isNews};
    setPrice(use);
    // Keeps the button of this resource from arming the boost again until the action is over.
    if (use.skill) use.locks.push_back(lockSkill(boost->skillModelName));
    // A boost armed by the game gets no session here, so it neither locks input nor finishes the
    // step.
    auto session = boost->isAutoActivatedBoost ? nullptr : S::di<BaseInGameCycleController>();
    if (session) use.locks.push_back(session->lockInput());
    // Copied, because the Use is moved away before the news is sent.
    BoostUsed news = use.news;
    uses_.push_back(std::move(use));
    if (!isDelayed_ && isNews) notify(news);
    if (!session) return;
    session->actionSequenceStarted.raise();
    // May end a running delay. This use is in uses_ by now and not in delayed_, so it is still
    // paid only when its action completes.
    session->finishStep(UserIntervention::boostUsing);
}

void BoostSwitcher::setPrice(Use& use) const {
    // A debug or lent boost has no skill in its Use, and thereby no price, no lock and no waiting
    // change.
    use.skill = use.boost->isDebugBoost() || use.boost == lent_ ? nullptr : use.boost->skill();
    if (!use.skill) return;
    auto owned = use.skill->resourceUserData();
    int all = owned->balance();
    use.price = use.boost->usesAll() ? owned->createModificationByValue(-all)
                                     : owned->createModificationsOnSkillUsing();
    // With a balance of 5, a boost that uses all gets the amount 5, any other 1. An empty price
    // makes it 0.
    use.news.amount = use.price.empty() ? 0 : use.boost->usesAll() ? all : 1;
    owned->waitingChange -= use.news.amount;
}

void BoostSwitcher::onActionComplete(const Ref<Boost>& boost) {
    auto found = std::ranges::find(uses_, boost, &Use::boost);
    // A completion without a stored use is ignored, so a second one for the same use can't pay
    // twice.
    if (found == uses_.end()) return;
    Use use = std::move(*found);
    uses_.erase(found);
    // Freed here even if payment is delayed; a Use kept in delayed_ would otherwise go on blocking
    // input and button.
    use.locks.clear();
    if (isDelayed_)
        delayed_.push_back(std::move(use));
    else
        pay(use);
    boostActionCompleteEvent.raise(boost);
}

void BoostSwitcher::release(const Use& use) {
    if (use.skill) use.skill->resourceUserData()->waitingChange += use.news.amount;
}

void BoostSwitcher::pay(const Use& use) {
    // The waiting change is taken back before the real one is made, or the cost would count twice:
    // a balance of 5 with -1 waiting becomes 5 with 0, then 4 when one is paid.
    release(use);
    auto resources = D::i<BaseResourcesController>();
    if (resources && !use.price.empty()) resources->applyModifications(use.price);
    if (!use.isTold) notify(use.news);
}

void BoostSwitcher::enableDelayedModifications() {
    auto session = S::di<BaseInGameCycleController>();
    // A repeated call keeps the second at which the delay first began.
    if (std::exchange(isDelayed_, true)) return;
    session->finishStepEvent.add({this, &BoostSwitcher::applyDelayedModifications});
    secondsBefore_ = secondsSpent(*session);
}

void BoostSwitcher::applyDelayedModifications() {
    // Both onFrame() and the finished step may call this; the flag lets only the first one
    // through.
    if (!std::exchange(isDelayed_, false)) return;
    S::di<BaseInGameCycleController>()->finishStepEvent.remove(
        {this, &BoostSwitcher::applyDelayedModifications});
    // Emptied before paying, so that no use stays behind to be released again in onDestroy().
    for (auto& use : std::exchange(delayed_, {})) pay(use);
}

void BoostSwitcher::onDestroy() {
    // Leaving during a delay costs nothing: the amounts are only given back. Otherwise a use whose
    // action was cut short is paid now.
    for (auto& use : uses_) isDelayed_ ? release(use) : pay(use);
    for (auto& use : delayed_) release(use);
}

}
