// How the models of a type look in a table.
#pragma once

#include "data/json/BaseJsonModelProviderStrategy.h"
#include "data/sqlite/ISqliteDatabase.h"

namespace game {

class BaseSQLiteModelProviderStrategy : public AbstractModelProviderStrategy {
public:
    using Statements = ISqliteDatabase::Statements;

    virtual ~BaseSQLiteModelProviderStrategy() = default;

    // Runs beside the main thread. Throws when the table can't be read. `arg` is what the caller passed for the type.
    virtual ModelList loadModels(const Type& modelType, ISqliteDatabase& db, const std::string& tableName,
                                 const Value& arg) const = 0;
    // What saves or deletes the models.
    virtual Statements prepareModels(const ModelList& models, const std::string& tableName,
                                     bool isDeletion) const = 0;
};

}
