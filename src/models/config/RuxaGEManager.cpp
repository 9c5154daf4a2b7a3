#include "models/config/RuxaGEManager.h"

#include "data/gem/DatabaseVersions.h"
#include "data/providers/CompositeModelProvider.h"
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

}
