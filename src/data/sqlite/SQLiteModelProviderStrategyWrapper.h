// Models in the tables of one database, each type in its own.
#pragma once

#include "data/providers/AbstractModelProviderStrategyWrapper.h"
#include "data/sqlite/BaseSQLiteModelProviderStrategy.h"

namespace game {

// Holds the one list that says which table and which strategy belong to a type, and sends loads,
// saves and deletions through it.
class SQLiteModelProviderStrategyWrapper : public AbstractModelProviderStrategyWrapper {
public:
    struct Table {
        std::string name;
        // Const and shared, so one strategy can serve several tables.
        std::shared_ptr<const BaseSQLiteModelProviderStrategy> strategy;
    };
    using Tables = OrderedMap<const Type*, Table>;

    explicit SQLiteModelProviderStrategyWrapper(Tables tables) : tables_(std::move(tables)) {}

    std::vector<const Type*> modelTypes() const override;
    std::shared_ptr<const AbstractModelProviderStrategy> getStrategyForType(const Type& type) const override;
    ModelMap loadModels(const ModelFilters& modelFilters, const Value& inputData) const override;
    Value prepareModels(const ModelMap& models, bool isDeletion) const override;

private:
    // The reference points into tables_ and is valid as long as this wrapper.
    const Table& tableOf(const Type& type) const;

    // Keyed by the address of the Type, so lookups need that very object. It never changes, which
    // lets loads read it from another thread without a lock.
    const Tables tables_;
};

}
