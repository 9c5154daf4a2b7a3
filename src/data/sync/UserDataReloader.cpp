#include "data/sync/UserDataReloader.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

void UserDataReloader::reload(Action<bool> done) {
    StepletRunner::immortalInstance()->runSteplet(runReload(std::move(done)));
}

Steplet UserDataReloader::runReload(Action<bool> done) {
    auto userData = [] {
        auto manager = D::i<AbstractGEManager>();
        return manager ? manager->getUserDataManager() : nullptr;
    };
    while (!userData() || !userData()->isLoaded() || userData()->isServerSyncInProgress()) co_yield nullptr;
    auto isReloaded = std::make_shared<bool>(false);
    Action<bool> listener([isReloaded](bool isSynced) { *isReloaded = isSynced; });
    auto manager = userData();
    manager->modificationsFromServerSynced.add(listener);
    for (int i = 0; i < attempts && !*isReloaded; i++) {
        if (i) co_yield RealSeconds{pause};
        manager->doModificationsSyncFromServer(true);
        while (manager->isServerSyncInProgress()) co_yield nullptr;
    }
    manager->modificationsFromServerSynced.remove(listener);
    done(*isReloaded);
}

}
