// One row a model, one column a stored property (see modelField). What a row leaves empty, or what can't be read, keeps
// the default of the class. Rows whose id is no number are counted from 1; one without a name gets a new unique one.
#pragma once

#include "core/registry/Service.h"
#include "data/entities/ModelFactory.h"
#include "data/sqlite/BaseSQLiteModelProviderStrategy.h"

namespace game {

class SQLiteModelProviderStrategy : public BaseSQLiteModelProviderStrategy {
public:
    SQLiteModelProviderStrategy(); // to be made on the main thread, once the factories are registered

    ModelList loadModels(const Type& modelType, ISqliteDatabase& db, const std::string& tableName,
                         const Value& arg) const override;
    // A model takes the place of the rows with its id.
    Statements prepareModels(const ModelList& models, const std::string& tableName,
                             bool isDeletion) const override;

protected:
    using Cells = std::map<std::string, Value>; // by column

    // For columns that are no properties.
    virtual void getAdditionalValues(const BaseModel&, Cells&) const {}
    virtual void setAdditionalValues(const Row&, BaseModel&) const {}

private:
    const Service<ModelFactoryProvider> factories_;
};

}
