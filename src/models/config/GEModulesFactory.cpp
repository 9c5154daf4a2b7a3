#include "models/config/GEModulesFactory.h"

#include "data/gem/GEModule.h"
#include "data/json/JsonModelProviderStrategyWrapper.h"
#include "data/providers/BaseModelProvider.h"
#include "data/sqlite/DBFileNames.h"
#include "data/sqlite/SQLiteModelProviderStorageDriver.h"
#include "data/sqlite/SQLiteModelProviderStrategyWrapper.h"
#include "data/sqlite/UDModificationSQliteStrategy.h"
#include "data/userdata/UDModification_Json_ModelProviderStrategy.h"
#include "models/catalogue/FocusGroupModel.h"
#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"
#include "models/catalogue/InGameModel_SQLite_ModelProviderStrategy.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/config/EntityKind.h"

namespace game {

namespace {

std::shared_ptr<AbstractModelProvider> createJsonProvider(
    std::shared_ptr<AbstractModelProviderStorageDriver> driver,
    const std::shared_ptr<BaseJsonModelProviderStrategy>& general,
    OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place> places = {}) {
    for (auto& kind : EntityKind::all())
        if (kind.jsonPath) places[&kind.type] = {general, kind.jsonPath};
    places[&Type::of<UDModification>()].strategy =
        std::make_shared<UDModification_Json_ModelProviderStrategy>();
    return std::make_shared<BaseModelProvider>(std::move(driver),
                                               std::make_shared<JsonModelProviderStrategyWrapper>(places));
}

std::shared_ptr<AbstractModelProvider> createSQLiteProvider(
    const char* fileName, int fileVersion, SQLiteModelProviderStrategyWrapper::Tables tables) {
    return std::make_shared<BaseModelProvider>(
        std::make_shared<SQLiteModelProviderStorageDriver>(fileName, fileVersion),
        std::make_shared<SQLiteModelProviderStrategyWrapper>(std::move(tables)));
}

}

std::vector<const Type*> GEModulesFactory::allModelTypes() const {
    std::vector<const Type*> types;
    for (auto& kind : EntityKind::all()) types.push_back(&kind.type);
    for (auto& module : GEModule::all())
        for (auto& [type, userData] : module->modelTypes()) types.push_back(type);
    return types;
}

OrderedMap<const Type*, const Type*> GEModulesFactory::udTypes() const {
    OrderedMap<const Type*, const Type*> types;
    for (auto& kind : EntityKind::all())
        if (kind.userData) types[&kind.type] = kind.userData;
    for (auto& module : GEModule::all())
        for (auto& [type, userData] : module->modelTypes())
            if (userData) types[type] = userData;
    return types;
}

std::shared_ptr<AbstractModelProvider> GEModulesFactory::createJsonModelProvider(
    std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver) const {
    return createJsonProvider(std::move(storageDriver), std::make_shared<GEModelJsonModelProviderStrategy>());
}

std::shared_ptr<AbstractModelProvider> GEModulesFactory::createEditorJsonModelProvider(
    std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver) {
    auto general = std::make_shared<GEModel_Server_ModelProviderStrategy>();
    return createJsonProvider(std::move(storageDriver), general,
                              {{&Type::of<FocusGroupModel>(), {general, "focusGroups"}}});
}

std::shared_ptr<AbstractModelProvider> GEModulesFactory::createModelSQLiteProvider(int fileVersion) {
    auto general = std::make_shared<SQLiteModelProviderStrategy>();
    SQLiteModelProviderStrategyWrapper::Tables tables;
    for (auto& kind : EntityKind::all())
        if (kind.table) tables[&kind.type] = {kind.table, general};
    tables[&Type::of<UDModification>()].strategy = std::make_shared<UDModificationSQliteStrategy>();
    return createSQLiteProvider(DBFileNames::gems, fileVersion, std::move(tables));
}

std::shared_ptr<AbstractModelProvider> GEModulesFactory::createSelectorModelProvider(int fileVersion) {
    return createSQLiteProvider(
        DBFileNames::adaptivityLevels, fileVersion,
        {{&Type::of<InGameSelectorModel>(),
          {"level_adaptations", std::make_shared<SQLiteModelProviderStrategy>()}},
         {&Type::of<InGameModel>(),
          {"inGameModels", std::make_shared<InGameModel_SQLite_ModelProviderStrategy>()}}});
}

}
