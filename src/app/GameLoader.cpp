#include "app/GameLoader.h"

#include "app/GameSceneLoader.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/FrameworkServices.h"
#include "core/util/DeviceIDHelper.h"
#include "data/gem/ProductModel.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/profile/UserProfileController.h"
#include "data/resources/BaseResourcesController.h"
#include "data/sync/UserDataReloader.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/scene/Time.h"
#include "level/session/LobbyToInGamePasser.h"
#include "level/session/UserProfileLevelInfoController.h"
#include "models/catalogue/LvlModel.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/ProductModelFactory.h"
#include "models/config/RuxaGEManager.h"
#include "net/FMServerApiManager.h"
#include "net/IMergeDirectionProvider.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(GameLoader) {
    d.base<Scriptlet>();
    d.field("uiRoot", &GameLoader::uiRoot);
}

void GameLoader::onStart() {
    startServices();
    startSteplet(load());
}

void GameLoader::startServices() {
    FrameworkServices::Start();
    ComponentProvider::RegisterInSingleScope<GameSceneLoader>();
    instantiate(uiRoot);
    auto passer = std::make_shared<LobbyToInGamePasser>();
    ComponentProvider::RegisterComponent<LobbyToInGamePasser>(passer);
    passer->Init();

    connectToServer();

    auto factories = std::make_shared<ModelFactoryProvider>();
    factories->AddFactory(Type::of<ProductModel>(), std::make_shared<ProductModelFactory>());
    ComponentProvider::RegisterComponent<ModelFactoryProvider>(factories);
    ComponentProvider::RegisterComponent<IGEModulesFactory>(std::make_shared<GEModulesFactory>());
    ComponentProvider::RegisterInSingleScope<PersistentPrefsManager>();

    auto profile = ComponentProvider::RegisterInSingleScope<UserProfileController>();
    auto attempts = std::make_shared<UserProfileLevelInfoController>();
    ComponentProvider::RegisterComponent<ILevelsProfile>(attempts);
    profile->AddUserDataController(attempts);
    profile->Init();

    auto parameters = std::make_shared<GameParameters>(true);
    ComponentProvider::RegisterComponent<GameParameters>(parameters);
    parameters->RestartLoading();
}

void GameLoader::connectToServer() {
    auto servers = std::make_shared<FMServerApiManager>(CustomBuildSettings::Instance()->ServerUrl(),
                                                        DeviceIDHelper::Get());
    ComponentProvider::RegisterComponent<IServerApiManager>(servers);
    ComponentProvider::RegisterComponent<IMergeDirectionProvider>(
        std::make_shared<MergeDirectionProviderByRank>());
    ComponentProvider::RegisterComponent<IUserDataReloader>(std::make_shared<UserDataReloader>());
    auto serverPrefs = std::make_shared<ServerSidePrefs>();
    ComponentProvider::RegisterComponent<ServerSidePrefs>(serverPrefs);
    serverPrefs->init(*servers);
    if (auto session = servers->GetServerApi<IAuthorizationServerApi>()) session->Login(false);
}

Steplet GameLoader::load() {
    auto manager = ComponentProvider::Instance()->node()->add<RuxaGEManager>();
    ComponentProvider::RegisterComponent<AbstractGEManager>(manager);
    manager->init();
    manager->loadingEventHandler.add({this, [this](const LoadingEventArgs& args) {
                                          if (args.state != LoadingState::inProgress) answer_ = args;
                                      }});
    for (;;) {
        answer_.reset();
        manager->Load();
        while (!answer_) co_yield nullptr;
        if (answer_->state == LoadingState::complete) break;
        DebugConsole::Log(answer_->lastErrorMsg, LogType::Error);
        auto question = D::I<QuestionPopupInvoker>()->LocalizedAsk({"loading_error", "retry"});
        co_yield question.steplet();
    }
    while (!D::I<GameParameters>()->IsLoaded()) co_yield nullptr;
    co_yield loadFromServer();

    // Only now do lives grow back: another device may have had them already.
    auto resources = std::make_shared<BaseResourcesController>(manager);
    ComponentProvider::RegisterComponent<BaseResourcesController>(resources);
    resources->init();
    enter();
}

Steplet GameLoader::loadFromServer() {
    auto session = D::I<IServerApiManager>()->GetServerApi<IAuthorizationServerApi>();
    if (!session) co_return;
    double end = Time::real() + WAIT_FOR_SERVER_LOGIN_FOR_SECONDS;
    while (session->CurrentSessionState() == SessionState::Opening && Time::real() < end) co_yield nullptr;
    while (session->CurrentSessionState() == SessionState::WaitingForSync) co_yield nullptr;
    Steplet waiting = WaitForSyncOperation().Do();
    end = Time::real() + SYNC_WARNING_TIMER;
    while (waiting.isRunning() && Time::real() < end) co_yield nullptr;
    if (waiting.isRunning()) D::I<AbstractGEManager>()->getUserDataManager()->ShowSyncWarning();
    co_yield waiting;
}

void GameLoader::enter() {
    D::I<AbstractGEManager>()->getUserDataManager()->StartAutoSync();
    auto scenes = D::I<IGameSceneLoader>();
    if (levelToPlay) {
        auto models = D::I<AbstractGEManager>()->getModelManager();
        auto level = models->getModel<LvlModel>(std::to_string(levelToPlay));
        if (!level) engine::Log::error("there is no level " + std::to_string(levelToPlay));
        if (level && scenes->LoadLevel(level, false)) return;
    }
    scenes->LoadLobby();
}

}
