#include "data/sync/UserDataReloader.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

void UserDataReloader::reload(Action<bool> done) {
    StepletRunner::immortalInstance()->runSteplet(runReload(std::move(done)));
}

void UserDataReloader::choose(bool isServers, bool mayBeEmpty, Action<bool> done) {
    StepletRunner::immortalInstance()->runSteplet(runChoice(isServers, mayBeEmpty, std::move(done)));
}

// Null until the progress is loaded.
static std::shared_ptr<AbstractGEUserDataManager> userData() {
    auto manager = D::i<AbstractGEManager>();
    auto userData = manager ? manager->getUserDataManager() : nullptr;
    return userData && userData->isLoaded() ? userData : nullptr;
}

Steplet UserDataReloader::runChoice(bool isServers, bool mayBeEmpty, Action<bool> done) {
    while (!userData()) co_yield nullptr;
    userData()->chooseProgress(isServers, mayBeEmpty, done);
}

Steplet UserDataReloader::runReload(Action<bool> done) {
    while (!userData()) co_yield nullptr;
    auto manager = userData();
    if (!manager->isServerProgressExpected()) {
        done(true);
        co_return;
    }
    while (manager->isServerSyncInProgress()) co_yield nullptr;
    auto isReloaded = std::make_shared<bool>(false);
    Action<bool> listener([isReloaded](bool isSynced) { *isReloaded = isSynced; });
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
