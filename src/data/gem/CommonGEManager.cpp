#include "data/gem/CommonGEManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/gem/BaseLevelManager.h"
#include "data/gem/DatabaseVersions.h"
#include "data/json/FileModelProviderStorageDriver.h"
#include "data/userdata/BaseGEUserDataManager.h"

namespace game {

DESCRIBE(CommonGEManager) { d.base<BaseGEManager>(); }

void CommonGEManager::init() {
    geModulesFactory = D::i<IGEModulesFactory>();
    userDataStorage = std::make_shared<GEUserDataFileStorage>("ud.json", geModulesFactory->udTypes());
    userDataStorage->init();
    auto provider = createAllModelProvider();
    auto models = createModelManager();
    models->setModelProvider(std::move(provider));
    models->setResourceNamesToBonusResourceNames(createResourceNamesToBonusResourceNamesMap());
    setModelManager(std::move(models));
    setUserDataManager(createUserDataManager());
    levelManager = createLevelManager();
}

std::shared_ptr<AbstractGEModelManager> CommonGEManager::createModelManager() {
    return std::make_shared<BaseGEModelManager>(geModulesFactory->allModelTypes());
}

std::shared_ptr<AbstractGEUserDataManager> CommonGEManager::createUserDataManager() {
    auto manager = std::make_shared<BaseGEUserDataManager>(getModelManager(), geModulesFactory->udTypes(),
                                                           userDataStorage);
    ComponentProvider::registerComponent<DelayedChanges>(
        std::shared_ptr<DelayedChanges>(manager, &manager->delayedChanges()));
    return manager;
}

std::shared_ptr<ILevelManager> CommonGEManager::createLevelManager() {
    auto manager = std::make_shared<BaseLevelManager>(getModelManager(), getUserDataManager());
    manager->init();
    return manager;
}

std::shared_ptr<AbstractModelProvider> CommonGEManager::createAllModelProvider() {
    return geModulesFactory->createJsonModelProvider(std::make_shared<FileModelProviderStorageDriver>(
        "gems.txt", DatabaseVersions::instance()->gemsVersion, true));
}

void CommonGEManager::onPause(bool isPaused) {
    auto userData = getUserDataManager();
    if (!userData) return;
    if (isPaused)
        userData->saveNow();
    else
        userData->doModificationsSyncFromServer(false); // the player may have played on another device
}

void CommonGEManager::load(const std::string& socialNetworkTag) {
    DebugConsole::log("GEM: loading for " + (socialNetworkTag.empty() ? "DEFAULT" : socialNetworkTag));
    if (loading_.isRunning()) stopSteplet(loading_);
    loading_ = startSteplet(resetAndLoad());
}

Steplet CommonGEManager::resetAndLoad() {
    getUserDataManager()->resetGEUserDataModels();
    getModelManager()->resetGEModels();
    co_yield nullptr;
    beginLoad();
}

void CommonGEManager::addOrUpdateModels(const GEModelMap& models, Action<bool> done) {
    getUserDataManager()->addOrUpdateModels(models, {this, [this, models, done](bool hasUserData) {
                                                         bool isAdded =
                                                             hasUserData && addToModelManager(models);
                                                         done(isAdded);
                                                         onModelsUpdated.raise(isAdded);
                                                     }});
}

bool CommonGEManager::addToModelManager(const GEModelMap& models) {
    try {
        for (auto& [type, list] : models) getModelManager()->addOrUpdateModels(*type, list, false);
        getModelManager()->linkModels();
        return true;
    } catch (const std::exception& e) {
        DebugConsole::log(std::string("ModelManager not saved models: ") + e.what(), LogType::Error);
        return false;
    }
}

}
