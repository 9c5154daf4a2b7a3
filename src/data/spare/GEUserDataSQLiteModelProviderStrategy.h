// A table with a row for each entity. Each field has a column of its name, and one with "d_" before it for the time of its
// last change.
#pragma once

#include "data/spare/GEUserDataModelProviderStrategy.h"
#include "data/sqlite/ISqliteDatabase.h"

namespace game {

class GEUserDataSQLiteModelProviderStrategy : public GEUserDataModelProviderStrategy {
public:
    // What was found. Throws when the table can't be read or lacks a column.
    UserDataList loadModels(const Type& userDataType, ISqliteDatabase& db, const std::string& tableName,
                            const GEModels& models) const;
    // What saves it, each in the place of its older row.
    ISqliteDatabase::Statements prepareModels(const UserDataList& list, const std::string& tableName) const;

private:
    static constexpr size_t useSingleQueryPerModelUpTo = 10; // more are sought in the whole table
};

}
