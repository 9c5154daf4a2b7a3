// Boards as JSON texts in a table, each under the name of its selector. That name is what the caller of a load passes. Of a
// board that is missing or damaged in the player's copy the shipped one is read.
#pragma once

#include "data/sqlite/BaseSQLiteModelProviderStrategy.h"

namespace game {

class InGameModel_SQLite_ModelProviderStrategy : public BaseSQLiteModelProviderStrategy {
public:
    ModelList loadModels(const Type& modelType, ISqliteDatabase& db, const std::string& tableName,
                         const Value& selectorName) const override;
    Statements prepareModels(const ModelList& models, const std::string& tableName,
                             bool isDeletion) const override;
};

}
