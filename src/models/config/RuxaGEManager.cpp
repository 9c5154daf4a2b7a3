/*
 * Assembles the data sources and managers of the game, and repairs the episodes' state after
 * loading. The provider of selectors and boards is made with the other sources and kept in a
 * member, because the level manager uses the same one later.
 */
#include "models/config/RuxaGEManager.h"

#include "data/gem/DatabaseVersions.h"
#include "data/gem/GEModule.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/providers/CompositeModelProvider.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/RuxaGEModelManager.h"

namespace game {

DESCRIBE(RuxaGEManager) { d.base<CommonGEManager>(); }

// Has to run before createLevelManager(), which would otherwise pass on a null provider.
std::shared_ptr<AbstractModelProvider> RuxaGEManager::createAllModelProvider() {
    auto versions = DatabaseVersions::instance();
    inGameModelProvider_ = GEModulesFactory::createSelectorModelProvider(versions->adaptivityLvlsVersion);
    auto provider = std::make_shared<CompositeModelProvider>();
    provider->addProvider(GEModulesFactory::createModelSQLiteProvider(versions->gemsVersion));
    provider->addProvider(inGameModelProvider_);
    provider->addProvider(userDataStorage->getPartialModelProvider(Type::of<PersistentPrefModel>()));
    // Every module brings a source of its own, added after the common ones.
    for (auto& module : GEModule::all()) provider->addProvider(module->createModelProvider());
    return provider;
}

std::shared_ptr<AbstractGEModelManager> RuxaGEManager::createModelManager() {
    return std::make_shared<RuxaGEModelManager>(geModulesFactory->allModelTypes());
}

std::shared_ptr<ILevelManager> RuxaGEManager::createLevelManager() {
    auto manager =
        std::make_shared<RuxaLevelManager>(getModelManager(), getUserDataManager(), inGameModelProvider_);
    manager->init();
    return manager;
}

// Whoever has won a level has its episode open.
void RuxaGEManager::onSuccessLoading() {
    // A set, so that an episode with several won levels is looked at once and its unlocking isn't
    // applied repeatedly.
    std::set<std::shared_ptr<EpisodeModel>> reached;
    for (auto& level : getModelManager()->getModels<LvlModel>())
        if (level->episode() && level->lvlUD()->isComplete()) reached.insert(level->episode());
    UDModifications opening;
    for (auto& episode : reached)
        if (!episode->episodeUserData()->isOpened())
            for (auto& one : episode->episodeUserData()->createModificationsOnUnlocking())
                opening.push_back(one);
    // All openings are applied in one call, before the base class carries on, so that it already
    // sees the episodes open. Episodes that were open add nothing, hence a second load changes
    // nothing here.
    if (!opening.empty()) getUserDataManager()->applyUDModifications(opening);
    CommonGEManager::onSuccessLoading();
}

}
