/*
 * Leads each model type to its table and strategy. Loading takes the database out of the input and
 * fills one list for each requested type; saving and deleting join the statements of all types
 * into one list, which the storage driver runs later. The table of types is fixed at construction.
 */
#include "data/sqlite/SQLiteModelProviderStrategyWrapper.h"

namespace game {

std::vector<const Type*> SQLiteModelProviderStrategyWrapper::modelTypes() const {
    std::vector<const Type*> types;
    for (auto& [type, table] : tables_) types.push_back(type);
    return types;
}

std::shared_ptr<const AbstractModelProviderStrategy> SQLiteModelProviderStrategyWrapper::getStrategyForType(
    const Type& type) const {
    auto table = tables_.find(&type);
    // An unknown type is answered with nullptr here, while tableOf throws, since loading or saving
    // can't go on without a table.
    return table == tables_.end() ? nullptr : table->second.strategy;
}

const SQLiteModelProviderStrategyWrapper::Table& SQLiteModelProviderStrategyWrapper::tableOf(
    const Type& type) const {
    auto table = tables_.find(&type);
    if (table == tables_.end()) throw Error("can not find tableName for " + type.name() + "!");
    return table->second;
}

ModelMap SQLiteModelProviderStrategyWrapper::loadModels(const ModelFilters& modelFilters,
                                                        const Value& inputData) const {
    // This is the value that SQLiteModelProviderStorageDriver::readFile answers with.
    auto db = inputData.as<std::shared_ptr<ISqliteDatabase>>();
    ModelMap models;
    for (auto& [type, filter] : modelFilters) {
        auto& [tableName, strategy] = tableOf(*type);
        // The filter is passed on as the strategy's `arg`; it is up to the strategy whether it
        // narrows anything.
        models[type] = strategy->loadModels(*type, *db, tableName, filter);
    }
    return models;
}

Value SQLiteModelProviderStrategyWrapper::prepareModels(const ModelMap& models, bool isDeletion) const {
    ISqliteDatabase::Statements all;
    for (auto& [type, list] : models) {
        auto& [tableName, strategy] = tableOf(*type);
        auto statements = strategy->prepareModels(list, tableName, isDeletion);
        // Appending keeps the order within each type, so a model's deletion stays ahead of its
        // insertion.
        all.insert(all.end(), statements.begin(), statements.end());
    }
    return all;
}

}
