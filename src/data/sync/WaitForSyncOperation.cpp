/*
 * Lets a sync that already runs end, begins another and waits for that too, all within one limit
 * of 60 seconds. Meanwhile the player gets up to two warnings, which are taken away at the end.
 */
#include "data/sync/WaitForSyncOperation.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/Player.h"
#include "engine/scene/Time.h"

namespace game {

static Steplet waitForSync(std::shared_ptr<AbstractGEUserDataManager> userData) {
    using Operation = WaitForSyncOperation;
    std::deque<std::pair<double, std::string>> warnings{
        {Operation::longSyncWarningTime, Localization::get("progress_loading")},
        {Operation::tooLongSyncWarningTime, Localization::get("progress_loading_slow")}};
    // The start is taken once, when the lambda is made, so both loops share the limit: after 50
    // seconds in the first, 10 remain for the second. Each warning leaves the queue when shown, so
    // it doesn't come twice.
    auto isWaiting = [&, start = Time::real()] {
        double passed = Time::real() - start;
        if (!warnings.empty() && passed >= warnings.front().first) {
            userData->showSyncWarning(warnings.front().second);
            warnings.pop_front();
        }
        return userData->isServerSyncInProgress() && passed < Operation::timeLimit;
    };
    while (isWaiting()) co_yield nullptr; // one that began earlier may miss the latest changes
    userData->doModificationsSyncFromServer(false);
    while (isWaiting()) co_yield nullptr;
    userData->stopSyncWarning();
}

Steplet WaitForSyncOperation::execute() {
    auto userData = Player::data();
    return userData ? StepletRunner::immortalInstance()->runSteplet(waitForSync(userData)) : Steplet();
}

}
