/*
 * Translates between rows and models by reflection. Loading reads the whole table, makes each
 * model through the factory of its type with an id and a name, and then sets the remaining
 * properties from the cells. Saving only builds statements, which the caller has to run, in their
 * order. Subclasses join in through setAdditionalValues and getAdditionalValues, both called after
 * the stored properties have been handled.
 */
#include "data/sqlite/SQLiteModelProviderStrategy.h"

#include "core/json/ReflectionHelper.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/Guid.h"

namespace game {

// Looked up once here, because loadModels runs beside the main thread.
SQLiteModelProviderStrategy::SQLiteModelProviderStrategy() : factories_(D::i<ModelFactoryProvider>()) {}

namespace {

// A table without an id column gives 0 for each row. Otherwise only cells without a number use up
// the counter: "7", an empty one and "x" give 7, 1 and 2.
int idOf(const Row& row, int& nextId) {
    if (!row.has("id")) return 0;
    const Value& cell = row["id"];
    auto id = cell ? Text::parse<int>(cell.to<std::string>()) : std::nullopt;
    return id ? *id : nextId++;
}

// Only a missing column leads to a new unique name; an empty cell gives an empty name.
std::string nameOf(const Row& row) {
    if (!row.has("name")) return newGuid();
    return row["name"] ? row["name"].to<std::string>() : "";
}

// The properties that the rows have, but for those with which a model is made.
ReflectionHelper::Properties findProperties(const Type& modelType, const Rows& rows) {
    auto properties = ReflectionHelper::getModelPropertyInfo(modelType);
    // The factory has already got these two, so they must not be set a second time from the raw
    // cells, which may be empty or no number.
    properties.erase("id");
    properties.erase("name");
    // What is left has a column for certain, so the loop over the rows can use row[column]
    // unchecked. The names must match exactly, case included.
    std::erase_if(properties, [&](auto& property) {
        bool isThere = std::ranges::find(rows.columns(), property.first) != rows.columns().end();
        if (!isThere) DebugConsole::log("No field " + property.first, LogType::Warning);
        return !isThere;
    });
    return properties;
}

Value cellOf(const BaseModel& model, const engine::Field& property) {
    std::string text = ReflectionHelper::getPropertyValueAsString(model, property);
    // A bool goes in as a bool value instead of the word "true". Everything else, numbers too, is
    // passed as text.
    if (property.type().kind == engine::FieldKind::Bool) return text == "true";
    return text;
}

}

ModelList SQLiteModelProviderStrategy::loadModels(const Type& modelType, ISqliteDatabase& db,
                                                  const std::string& tableName, const Value&) const {
    Rows rows = db.executeQuery({"select * from " + tableName});
    auto& factory = factories_->getModelFactory(modelType);
    auto properties = findProperties(modelType, rows);
    // Starts anew with each call, so the counted ids are unique only within one load.
    int nextId = 1;
    ModelList models;
    for (const Row& row : rows) {
        int id = idOf(row, nextId);
        auto model = factory.createModel(modelType, id, nameOf(row));
        for (auto& [column, property] : properties) {
            const Value& cell = row[column];
            if (!cell) continue;
            // Caught for each cell, so one bad value costs only its property and the row is still
            // loaded.
            try {
                ReflectionHelper::setPropertyValueFromString(*model, *property, cell.to<std::string>());
            } catch (const BadValue& e) {
                DebugConsole::log(Text::format("{0} of row {1} in {2}: {3}", column, id, tableName, e.what()),
                                  LogType::Warning);
            }
        }
        // Comes after the properties, so a subclass sees them filled and can still change them.
        setAdditionalValues(row, *model);
        model->setStatus(GEModel::GEMStatus::Actual);
        models.push_back(model);
    }
    return models;
}

SQLiteModelProviderStrategy::Statements SQLiteModelProviderStrategy::prepareModels(
    const ModelList& models, const std::string& tableName, bool isDeletion) const {
    Statements statements;
    for (auto& model : models) {
        // The old rows go first, or the insert would add a second row with that id or clash with
        // it. A model without an id field is only ever added, and deleting it makes no statement
        // at all.
        if (model->hasIdField())
            statements.push_back({"delete from " + tableName + " where id = ?", {model->id}});
        if (isDeletion) continue;
        Cells cells;
        for (auto& [column, property] : ReflectionHelper::getModelPropertyInfo(Type::of(*model))) {
            // A model without a field of its own for the id or the name doesn't write that column,
            // so the table need not have it.
            if (column == "id" && !model->hasIdField()) continue;
            if (column == "name" && !model->hasNameField()) continue;
            cells[column] = cellOf(*model, *property);
        }
        // Works on the same map, so a subclass can replace the value of a property without naming
        // its column twice.
        getAdditionalValues(*model, cells);
        std::vector<std::string> columns;
        std::vector<Value> values;
        for (auto& [column, value] : cells) {
            columns.push_back(column);
            values.push_back(value);
        }
        // Columns and values come from one pass over the map and match by position: cells for id
        // and name give "(id, name) values (?, ?)".
        statements.push_back(
            {Text::format("insert into {0} ({1}) values ({2})", tableName, Text::join(columns, ", "),
                          Text::join(std::vector<std::string>(values.size(), "?"), ", ")),
             values});
    }
    return statements;
}

}
