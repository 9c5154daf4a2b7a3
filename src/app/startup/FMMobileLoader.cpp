/*
 * Builds the managers of this game's data and puts them into the registry, where other code finds
 * them by type. createGEManager registers the two factories before it adds the manager;
 * afterInitGEManager relies on the AbstractGEManager registered there.
 */
#include "app/startup/FMMobileLoader.h"

#include "core/files/FileUtils.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/ModelFactory.h"
#include "data/sqlite/DBFileNames.h"
#include "models/config/FMResourcesController.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/RuxaGEManager.h"

namespace game {

DESCRIBE(FMMobileLoader) { d.base<Loader>(); }

Ref<CommonGEManager> FMMobileLoader::createGEManager() {
    ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
    ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<GEModulesFactory>());
    auto manager = ComponentProvider::instance()->node()->add<RuxaGEManager>();
    ComponentProvider::registerComponent<AbstractGEManager>(manager);
    return manager;
}

void FMMobileLoader::afterInitGEManager() {
    auto resources = std::make_shared<FMResourcesController>(D::i<AbstractGEManager>());
    // Registered before init, so whatever init sets off can already find it.
    ComponentProvider::registerComponent<BaseResourcesController>(resources);
    resources->init();
}

std::string FMMobileLoader::reasonOfFailure() const {
    // The reason is sought with the gems file alone.
    return FileUtils::whyNotCopied(FileUtils::getBundlePathToFile(DBFileNames::gems));
}

}
