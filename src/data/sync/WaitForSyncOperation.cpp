#include "data/sync/WaitForSyncOperation.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/gem/AbstractGEManager.h"
#include "engine/scene/Time.h"

namespace game {

static Steplet waitForSync(std::shared_ptr<AbstractGEUserDataManager> userData) {
    using Operation = WaitForSyncOperation;
    std::deque<std::pair<double, std::string>> warnings{
        {Operation::LONG_SYNC_WARNING_TIME, Localization::Get("progress_loading")},
        {Operation::TOO_LONG_SYNC_WARNING_TIME, Localization::Get("progress_loading_slow")}};
    auto isWaiting = [&, start = Time::real()] {
        double passed = Time::real() - start;
        if (!warnings.empty() && passed >= warnings.front().first) {
            userData->ShowSyncWarning(warnings.front().second);
            warnings.pop_front();
        }
        return userData->IsServerSyncInProgress() && passed < Operation::TIME_LIMIT;
    };
    while (isWaiting()) co_yield nullptr; // one that began earlier may miss the latest changes
    userData->DoModificationsSyncFromServer(false);
    while (isWaiting()) co_yield nullptr;
    userData->StopSyncWarning();
}

Steplet WaitForSyncOperation::Do() {
    auto manager = D::I<AbstractGEManager>();
    auto userData = manager ? manager->getUserDataManager() : nullptr;
    return userData ? StepletRunner::ImmortalInstance()->RunSteplet(waitForSync(userData)) : Steplet();
}

}
