#include "data/sync/UserDataReloader.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/gem/AbstractGEManager.h"

namespace game {

void UserDataReloader::Reload(Action<bool> done) {
    StepletRunner::ImmortalInstance()->RunSteplet(reload(std::move(done)));
}

Steplet UserDataReloader::reload(Action<bool> done) {
    auto userData = [] {
        auto manager = D::I<AbstractGEManager>();
        return manager ? manager->getUserDataManager() : nullptr;
    };
    while (!userData() || !userData()->IsLoaded() || userData()->IsServerSyncInProgress()) co_yield nullptr;
    auto isReloaded = std::make_shared<bool>(false);
    Action<bool> listener([isReloaded](bool isSynced) { *isReloaded = isSynced; });
    auto manager = userData();
    manager->ModificationsFromServerSynced.add(listener);
    for (int i = 0; i < ATTEMPTS && !*isReloaded; i++) {
        if (i) co_yield RealSeconds{PAUSE};
        manager->DoModificationsSyncFromServer(true);
        while (manager->IsServerSyncInProgress()) co_yield nullptr;
    }
    manager->ModificationsFromServerSynced.remove(listener);
    done(*isReloaded);
}

}
