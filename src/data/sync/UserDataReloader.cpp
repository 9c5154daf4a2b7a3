/*
 * Runs three jobs for the player's progress as steplets on the immortal runner: sending what the
 * server lacks, noting which progress was chosen, and fetching the server's. They begin by waiting
 * until the player's data is loaded, and then tell the result through done. Sending and reloading
 * first let a running sync end, because the manager drops a request that comes during one.
 */
#include "data/sync/UserDataReloader.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/Player.h"

namespace game {

void UserDataReloader::sendAll(Action<bool> done) {
    StepletRunner::immortalInstance()->runSteplet(runSending(std::move(done)));
}

void UserDataReloader::choose(ServerProgress progress, bool mayBeEmpty, Action<bool> done) {
    StepletRunner::immortalInstance()->runSteplet(runChoice(progress, mayBeEmpty, std::move(done)));
}

void UserDataReloader::reload(const std::string& userId, Action<bool> done) {
    StepletRunner::immortalInstance()->runSteplet(runReload(userId, std::move(done)));
}

// Null until the progress is loaded.
static std::shared_ptr<AbstractGEUserDataManager> userData() {
    auto userData = Player::data();
    return userData && userData->isLoaded() ? userData : nullptr;
}

// Sending begins by itself once the server has told what it has.
Steplet UserDataReloader::runSending(Action<bool> done) {
    while (!userData()) co_yield nullptr;
    auto manager = userData();
    for (int i = 0; i < attempts; i++) {
        // The first attempt begins at once; the pause of 3 seconds stands before the second and
        // the third.
        if (i) co_yield RealSeconds{pause};
        while (manager->isServerSyncInProgress()) co_yield nullptr;
        manager->doModificationsSyncFromServer(false);
        while (manager->isServerSyncInProgress() || manager->isSending()) co_yield nullptr;
        if (manager->isAllSent()) break;
    }
    done(manager->isAllSent());
}

Steplet UserDataReloader::runChoice(ServerProgress progress, bool mayBeEmpty, Action<bool> done) {
    while (!userData()) co_yield nullptr;
    userData()->chooseProgress(progress, mayBeEmpty, done);
}

Steplet UserDataReloader::runReload(std::string userId, Action<bool> done) {
    while (!userData()) co_yield nullptr;
    auto manager = userData();
    manager->setPlayer(userId);
    // Asked after setPlayer(). If no progress of the server is expected, nothing is fetched and
    // done gets true.
    if (!manager->isServerProgressExpected()) {
        done(true);
        co_return;
    }
    while (manager->isServerSyncInProgress()) co_yield nullptr;
    // Held by the listener as well as by this steplet. Each attempt overwrites it, so the result
    // of the last one counts.
    auto isReloaded = std::make_shared<bool>(false);
    Action<bool> listener([isReloaded](bool isSynced) { *isReloaded = isSynced; });
    // Added after the wait above, so that the result of an earlier sync isn't taken for that of
    // the reload.
    manager->modificationsFromServerSynced.add(listener);
    for (int i = 0; i < attempts && manager->isServerProgressExpected(); i++) {
        if (i) co_yield RealSeconds{pause};
        manager->doModificationsSyncFromServer(true);
        while (manager->isServerSyncInProgress()) co_yield nullptr;
    }
    manager->modificationsFromServerSynced.remove(listener);
    done(*isReloaded || !manager->isServerProgressExpected()); // it may stay after all
}

}
