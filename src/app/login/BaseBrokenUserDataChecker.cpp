/*
 * Keeps what the last answered log-in said and weighs it against the levels on the device. init()
 * hooks it to the session's events; a failed log-in or onReloaded() takes the answer away, and
 * without one no reload is called for.
 */
#include "app/login/BaseBrokenUserDataChecker.h"

#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

// Null stands for no manager, no levels or levels that aren't loaded yet.
static std::shared_ptr<ILevelManager> levels() {
    auto manager = D::i<AbstractGEManager>();
    auto levels = manager ? manager->getLevelManager() : nullptr;
    return levels && levels->isLoaded() ? levels : nullptr;
}

void BaseBrokenUserDataChecker::init(const std::shared_ptr<CommonAuthorizationServerApi>& serverApi) {
    if (!serverApi) return;
    serverApi->loginSuccessCompletedEvent().add({this, &BaseBrokenUserDataChecker::onServerLoginCompleted});
    serverApi->loginFailedCompletedEvent.add({this, [this] { hasAnswer_ = false; }});
}

void BaseBrokenUserDataChecker::onServerLoginCompleted(const JSONNode& answer) {
    if (!answer.count()) return; // the session was open before
    hasAnswer_ = true;
    // A missing rank counts as 0, which no level from 0 up falls short of.
    serverRank_ = JSON::isNull(answer, "rank") ? 0 : answer["rank"].asInt();
    forceReload_ = !JSON::isNull(answer, "shouldReload") && answer["shouldReload"].asBool();
}

bool BaseBrokenUserDataChecker::isReadyToCheck() const { return hasAnswer_ && levels(); }

bool BaseBrokenUserDataChecker::checkProgressLoadNecessity() const {
    // Readiness comes first, because isUserDataBroken() uses levels() without a check.
    return isReadyToCheck() && (forceReload_ || isUserDataBroken());
}

// A newer version of the game may have levels that aren't here.
bool BaseBrokenUserDataChecker::isUserDataBroken() const {
    // Level 12 here and rank 15 there is broken, 15 and 15 isn't.
    return levels()->getUserLevel() < serverRank_ && levels()->getAmountAvailableLevels() > 0;
}

}
