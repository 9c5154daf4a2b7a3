#include "app/startup/FMMobileLoader.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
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
    ComponentProvider::registerComponent<BaseResourcesController>(resources);
    resources->init();
}

// The game works on a copy of what is shipped, and that needs room.
std::string FMMobileLoader::reasonOfFailure() const {
    std::error_code error;
    auto size = std::filesystem::file_size(FileUtils::getBundlePathToFile(DBFileNames::gems), error);
    if (error) return "game_damaged";
    auto trial = FileUtils::getSandBoxPathToFile("trial");
    error = FileWriter::writeNow(trial, std::string(size, ' '));
    FileWriter::deleteFile(trial);
    if (error == std::errc::no_space_on_device) return "no_room_on_device";
    return error ? "error_db_readonly" : "game_damaged";
}

}
