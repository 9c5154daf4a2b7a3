/*
 * Reads user data from table rows and builds the statements that write it back, without running
 * these itself. Both directions use the same column names, from the field and timeColumnOf(), so a
 * renamed field needs a changed table. Table and column names become part of the SQL text, while
 * names of entities and values of fields are bound as parameters.
 */
#include "data/spare/GEUserDataSQLiteModelProviderStrategy.h"

#include "engine/base/Text.h"

namespace game {

namespace {

std::string timeColumnOf(const GEUDField& field) { return "d_" + field.name(); }

// Tells a missing column, which throws, from a null cell, which is returned for the caller to
// judge.
const Value& cellOf(const Row& row, const std::string& column) {
    if (!row.has(column)) throw Error("can not find value for " + column + "!");
    return row[column];
}

}

GEUserDataModelProviderStrategy::UserDataList GEUserDataSQLiteModelProviderStrategy::loadModels(
    const Type& userDataType, ISqliteDatabase& db, const std::string& tableName,
    const GEModels& models) const {
    const std::string& nameField = getGEModelNameFieldName(userDataType);
    auto wanted = byModelName(userDataType, models);
    UserDataList loaded;
    auto load = [&](const Rows& rows) {
        for (const Row& row : rows) {
            const Value& name = cellOf(row, nameField);
            // A row whose name is null belongs to no entity and is skipped.
            auto found = name ? wanted.find(name.to<std::string>()) : wanted.end();
            if (found == wanted.end()) continue;
            for (GEUDField* field : found->second->fields()) {
                const Value &value = cellOf(row, field->name()), &time = cellOf(row, timeColumnOf(*field));
                // A null value leaves the field as it is; a null time beside a value counts as 0.
                if (value) fill(*field, value.to<std::string>(), time ? time.to<int64_t>() : 0);
            }
            loaded.push_back(found->second);
        }
    };
    std::string all = "select * from " + tableName;
    // Ten models lead to a query each, by name; eleven lead to a single one for the whole table,
    // from which load() picks the wanted rows.
    if (models.size() > useSingleQueryPerModelUpTo)
        load(db.executeQuery({all}));
    else
        for (auto& [name, userData] : wanted)
            load(db.executeQuery({all + " where " + nameField + " = ?", {name}}));
    return loaded;
}

ISqliteDatabase::Statements GEUserDataSQLiteModelProviderStrategy::prepareModels(
    const UserDataList& list, const std::string& tableName) const {
    ISqliteDatabase::Statements statements;
    for (auto& userData : list) {
        std::string nameField = getGEModelNameFieldName(Type::of(*userData)), name = modelNameOf(*userData);
        std::vector<std::string> columns{nameField};
        std::vector<Value> values{name};
        for (const GEUDField* field : userData->fields()) {
            // Columns and values must grow in step, since they are matched by position. Two fields
            // make five columns: the name, then a value and a time for each.
            columns.insert(columns.end(), {field->name(), timeColumnOf(*field)});
            values.insert(values.end(), {toText(*field), field->lastModificationTime()});
        }
        std::vector<std::string> places(columns.size(), "?");
        // The delete has to run before the insert, or it would remove the new row too.
        statements.push_back({Text::format("delete from {0} where {1} = ?", tableName, nameField), {name}});
        statements.push_back({Text::format("insert into {0} ({1}) values ({2})", tableName,
                                           Text::join(columns, ", "), Text::join(places, ", ")),
                              values});
    }
    return statements;
}

}
