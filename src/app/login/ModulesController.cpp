#include "app/login/ModulesController.h"

#include "app/focus/QuietMoment.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/IUserDataReloader.h"
#include "core/ports/Toast.h"
#include "data/Events.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(ModulesController) { d.base<Scriptlet>().implements<IStartService>(); }

void ModulesController::make() {
    auto session = D::i<IServerApiManager>()->getServerApi<CommonAuthorizationServerApi>();
    if (!session) return;
    checker_ = std::make_shared<BaseBrokenUserDataChecker>();
    checker_->init(session);
    subscribe<ProgressReceived>({this, &ModulesController::onProgressReceived});
    auto userData = D::i<AbstractGEManager>()->getUserDataManager();
    userData->modificationsFromServerSynced.add({this, &ModulesController::onServerSynced});
    session->login(false);
}

void ModulesController::onServerSynced(bool isSynced) {
    if (isSynced && !check_.isRunning()) check_ = startSteplet(reloadIfBroken());
}

Steplet ModulesController::reloadIfBroken() {
    if (!checker_->isReadyToCheck()) co_return;
    if (checker_->checkProgressLoadNecessity()) {
        // The server's progress takes the place of the one here, so it must have all that was done here.
        auto userData = D::i<AbstractGEManager>()->getUserDataManager();
        do co_yield nullptr;
        while (userData->isSending());
        if (!userData->isAllSent()) co_return; // the next log-in tries again
        DebugConsole::log("ModulesController", "will reload progress");
        auto isReloaded = std::make_shared<std::optional<bool>>();
        Action<bool> done([isReloaded](bool is) { *isReloaded = is; });
        D::i<IUserDataReloader>()->choose(true, false, done);
        while (!*isReloaded) co_yield nullptr;
        if (**isReloaded) {
            isReloaded->reset();
            D::i<IUserDataReloader>()->reload(done);
            while (!*isReloaded) co_yield nullptr;
        }
        if (!**isReloaded) co_return; // the next log-in tries again
    }
    checker_->onReloaded();
    syncOperationCompleted.raise();
}

void ModulesController::onProgressReceived() {
    if (!reopening_.isRunning()) reopening_ = startSteplet(reopenLobby());
}

// Another scene shows the new progress by itself.
Steplet ModulesController::reopenLobby() {
    auto scenes = SceneLoaderManager::instance();
    auto isInLobby = [&] {
        return !scenes->isLoading() && SceneLoaderManager::activeSceneType() == SceneType::Lobby;
    };
    while (isInLobby() && !QuietMoment::isNow()) co_yield nullptr;
    if (!isInLobby()) co_return;
    Toast::log(Localization::get("progress_of_other_device"), Toast::LogLevel::Debug, 5);
    scenes->reloadScene();
}

}
