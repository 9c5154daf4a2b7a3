/*
 * Brings the game from its first services to its first scene in one steplet. Services come first,
 * then the local data, which is loaded again after each failure until it is complete. After that
 * the server gets a limited time to deliver the player's progress, and only then are resources set
 * up and the remaining services told that the data is there. When these are ready for the lobby,
 * enter() opens the wanted level or the lobby.
 */
#include "app/GameLoader.h"

#include "app/GameSceneLoader.h"
#include "app/startup/Services.h"
#include "core/files/FileUtils.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/services/FrameworkServices.h"
#include "data/entities/ModelFactory.h"
#include "data/resources/BaseResourcesController.h"
#include "data/sqlite/DBFileNames.h"
#include "engine/scene/Time.h"
#include "models/catalogue/LvlModel.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/RuxaGEManager.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(GameLoader) { d.base<Scriptlet>(); }

void GameLoader::onStart() {
    startServices();
    startSteplet(load());
}

void GameLoader::startServices() {
    FrameworkServices::start();
    ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
    ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<GEModulesFactory>());
    services_.make(Services::instance()->beforeLobby);
}

Steplet GameLoader::load() {
    auto manager = ComponentProvider::instance()->node()->add<RuxaGEManager>();
    ComponentProvider::registerComponent<AbstractGEManager>(manager);
    manager->init();
    // Added before the first load(), so that an answer given during that call isn't missed.
    // Reports of progress are passed over; only a final state ends the wait below.
    manager->loadingEventHandler.add({this, [this](const LoadingEventArgs& args) {
                                          if (args.state != LoadingState::inProgress) answer_ = args;
                                      }});
    for (;;) {
        // Without this the failure of the last round would be taken for the answer to the new
        // load().
        answer_.reset();
        manager->load();
        while (!answer_) co_yield nullptr;
        if (answer_->state == LoadingState::complete) break;
        DebugConsole::log(answer_->lastErrorMsg, LogType::Error);
        std::string reason = FileUtils::whyNotCopied(FileUtils::getBundlePathToFile(DBFileNames::gems));
        auto question = D::i<QuestionPopupInvoker>()->localizedAsk({reason, "retry"});
        // Holds the loop until the question is done; then the data is loaded again.
        co_yield question.steplet();
    }
    co_yield loadFromServer();

    // Only now do lives grow back: another device may have had them already.
    auto resources = std::make_shared<BaseResourcesController>(manager);
    ComponentProvider::registerComponent<BaseResourcesController>(resources);
    resources->init();
    services_.onDataLoaded();
    co_yield services_.waitForLobby();
    enter();
}

Steplet GameLoader::loadFromServer() {
    auto session = D::i<IServerApiManager>()->getServerApi<IAuthorizationServerApi>();
    // Without a session the game goes on with the local data at once.
    if (!session) co_return;
    auto userData = D::i<AbstractGEManager>()->getUserDataManager();
    double start = Time::real();
    // All limits count from the same start and don't add up: if the login takes 2 s, 3 s of the 5
    // are left for the sync.
    auto isWithin = [=](double seconds) { return Time::real() - start < seconds; };
    // A login that is still opening after 2 s isn't waited for any longer. The next loop waits
    // only if the session has reached WaitingForSync.
    while (session->currentSessionState() == SessionState::Opening && isWithin(waitForServerLoginForSeconds))
        co_yield nullptr;
    while (session->currentSessionState() == SessionState::WaitingForSync && isWithin(longestWaitForServer))
        co_yield nullptr;
    userData->doModificationsSyncFromServer(false);
    bool isWarned = false;
    while (userData->isServerSyncInProgress() && isWithin(longestWaitForServer)) {
        // The exchange is reached only after 3 s and gives false just once, so the warning is
        // shown a single time, between 3 and 5 s.
        if (!isWithin(syncWarningTimer) && !std::exchange(isWarned, true)) userData->showSyncWarning();
        co_yield nullptr;
    }
    // Called on both ways out of the loop, whether the sync ended or the time ran out.
    userData->stopSyncWarning();
}

void GameLoader::enter() {
    D::i<AbstractGEManager>()->getUserDataManager()->startAutoSync();
    auto scenes = D::i<IGameSceneLoader>();
    if (levelToPlay) {
        auto models = D::i<AbstractGEManager>()->getModelManager();
        auto level = models->getModel<LvlModel>(std::to_string(levelToPlay));
        if (!level) engine::Log::error("there is no level " + std::to_string(levelToPlay));
        // A level that is missing or refused leads on to the lobby, so the player isn't left
        // without a scene.
        if (level && scenes->loadLevel(level, false)) return;
    }
    scenes->loadLobby();
}

}
