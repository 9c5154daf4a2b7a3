/*
 * Turns models into SQL and rows into models by means of reflection. For writing, columnsOf lists
 * the names and values of a model, the public methods build one statement from them, and execute
 * runs it now or in the background. For reading, loadData fetches the whole table and createModels
 * fills a new model from each row. No state is kept here; the database is looked up by name at
 * each call.
 */
#include "data/spare/SqliteDataProvider.h"

#include "core/json/ReflectionHelper.h"
#include "core/log/DebugConsole.h"
#include "data/sqlite/SqliteDatabaseManager.h"

namespace game {

namespace {

struct Columns {
    std::vector<std::string> names;
    std::vector<Value> values;
};

// Names and values are filled in the same step, so values[i] belongs to names[i]. The statements
// below rely on that, as each `?` is bound by its position.
Columns columnsOf(const BaseModel& model) {
    Columns columns;
    for (auto& [name, property] : ReflectionHelper::getModelPropertyInfo(Type::of(model))) {
        columns.names.push_back(name);
        columns.values.push_back(ReflectionHelper::getPropertyValueAsString(model, *property));
    }
    return columns;
}

bool execute(const std::string& dbName, ISqliteDatabase::Statement statement, bool async) {
    auto db = SqliteDatabaseManager::getDatabase(dbName);
    // Blocks until the database has answered, so the result is the real outcome.
    if (!async) return db->executeNonQuery({std::move(statement)});
    // Returns before the outcome is known, and the empty action means that the caller is never
    // told of it.
    db->beginExecuteNonQuery({std::move(statement)}, {});
    return true;
}

}

bool SqliteDataProvider::insertOrReplaceData(const std::string& dbName, const std::string& tableName,
                                             const BaseModel& dataObject, bool async) {
    if (dbName.empty() || tableName.empty()) return false;
    auto [names, values] = columnsOf(dataObject);
    // One `?` for each column: a model with id and text gives "(id, text) values (?, ?)".
    std::vector<std::string> places(names.size(), "?");
    return execute(dbName,
                   {Text::format("insert or replace into {0} ({1}) values ({2})", tableName,
                                 Text::join(names, ", "), Text::join(places, ", ")),
                    values},
                   async);
}

bool SqliteDataProvider::updateData(const std::string& dbName, const std::string& tableName,
                                    const BaseModel& dataObject, bool async) {
    if (dbName.empty() || tableName.empty()) return false;
    auto& properties = ReflectionHelper::getModelPropertyInfo(Type::of(dataObject));
    // Takes the first property with a non-empty modelDataId tag; further ones would only be
    // written as plain columns.
    auto key = std::ranges::find_if(
        properties, [](auto& property) { return !property.second->tag(modelDataId).empty(); });
    if (key == properties.end()) return false;
    auto [names, values] = columnsOf(dataObject);
    // Has to come last, since the `?` of the where clause follows those of all columns.
    values.push_back(ReflectionHelper::getPropertyValueAsString(dataObject, *key->second));
    // The separator puts " = ?" behind all names but the last, which gets it from the format: id
    // and text become "set id = ?, text = ? where id = ?". The key is thus bound twice, with the
    // same value.
    return execute(dbName,
                   {Text::format("update or replace {0} set {1} = ? where {2} = ?", tableName,
                                 Text::join(names, " = ?, "), key->first),
                    values},
                   async);
}

void SqliteDataProvider::loadData(const std::string& dbName, const std::string& tableName,
                                  const Type& modelType, const Action<ModelList>& callBack) {
    if (dbName.empty() || tableName.empty()) return;
    auto db = SqliteDatabaseManager::getDatabase(dbName);
    // The callback runs before loadData returns, on the caller's thread, and gets an empty list
    // for an empty table.
    callBack(createModels(modelType, db->executeQuery({"select * from " + tableName})));
}

SqliteDataProvider::ModelList SqliteDataProvider::createModels(const Type& modelType, const Rows& dataTable) {
    std::map<std::string, const engine::Field*> properties;
    // Lower case on both sides lets a column "LevelId" find a property "levelId". Names that
    // differ only in case would share one entry, and the last would win.
    for (auto& [name, property] : ReflectionHelper::getModelPropertyInfo(modelType))
        properties[Text::lower(name)] = property;
    ModelList models;
    for (const Row& row : dataTable) {
        std::shared_ptr<BaseModel> model = modelType.create<BaseModel>();
        // This ends the whole call instead of skipping a row, because no other row could be made
        // either.
        if (!model) throw Error(modelType.name() + " can't be made without arguments");
        try {
            for (auto& column : row.columns()) {
                auto property = properties.find(Text::lower(column));
                // Columns without a property are passed over, so a table may have more columns
                // than the class.
                if (property != properties.end() && row[column])
                    ReflectionHelper::setPropertyValueFromString(*model, *property->second,
                                                                 row[column].to<std::string>());
            }
            // Reached only when all cells could be read. A BadValue jumps past it, and the
            // half-filled model is dropped with its row.
            models.push_back(std::move(model));
        } catch (const BadValue& error) {
            DebugConsole::log(std::string("Unable to create model from database row: ") + error.what(),
                              LogType::Warning);
        }
    }
    return models;
}

}
