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

std::shared_ptr<AbstractModelProvider> RuxaGEManager::CreateAllModelProvider() {
    auto versions = DatabaseVersions::Instance();
    inGameModelProvider_ = GEModulesFactory::CreateSelectorModelProvider(versions->AdaptivityLvlsVersion);
    auto provider = std::make_shared<CompositeModelProvider>();
    provider->Add(GEModulesFactory::CreateModelSQLiteProvider(versions->GemsVersion));
    provider->Add(inGameModelProvider_);
    provider->Add(userDataStorage->GetPartialModelProvider(Type::of<PersistentPrefModel>()));
    for (auto& module : GEModule::All()) provider->Add(module->CreateModelProvider());
    return provider;
}

std::shared_ptr<AbstractGEModelManager> RuxaGEManager::CreateModelManager() {
    return std::make_shared<RuxaGEModelManager>(geModulesFactory->AllModelTypes());
}

std::shared_ptr<ILevelManager> RuxaGEManager::CreateLevelManager() {
    auto manager =
        std::make_shared<RuxaLevelManager>(getModelManager(), getUserDataManager(), inGameModelProvider_);
    manager->init();
    return manager;
}

// Whoever has won a level has its episode open.
void RuxaGEManager::onSuccessLoading() {
    std::set<std::shared_ptr<EpisodeModel>> reached;
    for (auto& level : getModelManager()->getModels<LvlModel>())
        if (level->Episode() && level->lvlUD()->isComplete()) reached.insert(level->Episode());
    UDModifications opening;
    for (auto& episode : reached)
        if (!episode->EpisodeUserData()->IsOpened())
            for (auto& one : episode->EpisodeUserData()->CreateModificationsOnUnlocking())
                opening.push_back(one);
    if (!opening.empty()) getUserDataManager()->applayUDModifications(opening);
    CommonGEManager::onSuccessLoading();
}

}
