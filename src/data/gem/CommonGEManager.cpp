#include "data/gem/CommonGEManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/gem/BaseLevelManager.h"
#include "data/gem/DatabaseVersions.h"
#include "data/providers/FileModelProviderStorageDriver.h"
#include "data/userdata/BaseGEUserDataManger.h"

namespace game {

DESCRIBE(CommonGEManager) { d.base<BaseGEManager>(); }

void CommonGEManager::init() {
    geModulesFactory = D::I<IGEModulesFactory>();
    userDataStorage = std::make_shared<GEUserDataFileStorage>("ud.json", geModulesFactory->UdTypes());
    userDataStorage->init();
    auto provider = CreateAllModelProvider();
    auto models = CreateModelManager();
    models->setModelProvider(std::move(provider));
    models->SetResourceNamesToBonusResourceNames(CreateResourceNamesToBonusResourceNamesMap());
    setModelManager(std::move(models));
    setUserDataManager(CreateUserDataManager());
    levelManager = CreateLevelManager();
}

std::shared_ptr<AbstractGEModelManager> CommonGEManager::CreateModelManager() {
    return std::make_shared<BaseGEModelManager>(geModulesFactory->AllModelTypes());
}

std::shared_ptr<AbstractGEUserDataManager> CommonGEManager::CreateUserDataManager() {
    return std::make_shared<BaseGEUserDataManger>(getModelManager(), geModulesFactory->UdTypes(),
                                                  userDataStorage);
}

std::shared_ptr<ILevelManager> CommonGEManager::CreateLevelManager() {
    auto manager = std::make_shared<BaseLevelManager>(getModelManager(), getUserDataManager());
    manager->init();
    return manager;
}

std::shared_ptr<AbstractModelProvider> CommonGEManager::CreateAllModelProvider() {
    return geModulesFactory->CreateJsonModelProvider(std::make_shared<FileModelProviderStorageDriver>(
        "gems.txt", DatabaseVersions::Instance()->GemsVersion, true));
}

void CommonGEManager::onPause(bool isPaused) {
    auto userData = getUserDataManager();
    if (!userData) return;
    if (isPaused)
        userData->SaveNow();
    else
        userData->DoModificationsSyncFromServer(false); // the player may have played on another device
}

void CommonGEManager::Load(const std::string& socialNetworkTag) {
    DebugConsole::Log("GEM: loading for " + (socialNetworkTag.empty() ? "DEFAULT" : socialNetworkTag));
    if (loading_.isRunning()) stopSteplet(loading_);
    loading_ = startSteplet(resetAndLoad());
}

Steplet CommonGEManager::resetAndLoad() {
    getUserDataManager()->resetGEUserDataModels();
    getModelManager()->resetGEModels();
    co_yield nullptr;
    beginLoad();
}

void CommonGEManager::AddOrUpdateModels(const GEModelMap& models, Action<bool> done) {
    getUserDataManager()->AddOrUpdateModels(models, {this, [this, models, done](bool hasUserData) {
                                                         bool isAdded =
                                                             hasUserData && addToModelManager(models);
                                                         done(isAdded);
                                                         OnModelsUpdated.raise(isAdded);
                                                     }});
}

bool CommonGEManager::addToModelManager(const GEModelMap& models) {
    try {
        for (auto& [type, list] : models) getModelManager()->AddOrUpdateModels(*type, list, false);
        getModelManager()->LinkModels();
        return true;
    } catch (const std::exception& e) {
        DebugConsole::Log(std::string("ModelManager not saved models: ") + e.what(), LogType::Error);
        return false;
    }
}

}
