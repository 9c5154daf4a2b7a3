// Keeps plain models in a table without a class of its own for it: each stored property (see modelField) has a column of
// that name, whatever its case. A row with nothing in a cell leaves the property as it is.
//
//   SqliteDataProvider::insertOrReplaceData("notes.sqlite", "notes", note);
//   SqliteDataProvider::loadData("notes.sqlite", "notes", Type::of<Note>(), [](const ModelList& notes) { … });
#pragma once

#include "core/json/BaseModel.h"
#include "data/sqlite/ISqliteDatabase.h"

namespace game {

// The tag of the property by which updateData finds a model's row.
inline constexpr const char* modelDataId = "modelDataId";

class SqliteDataProvider {
public:
    using ModelList = std::vector<std::shared_ptr<BaseModel>>;

    // False: nothing has changed. With `async` it happens beside the main thread, and true only says that it was begun.
    static bool insertOrReplaceData(const std::string& dbName, const std::string& tableName,
                                    const BaseModel& dataObject, bool async = false);
    // Only the row with the same modelDataId; a class without one can't be updated.
    static bool updateData(const std::string& dbName, const std::string& tableName,
                           const BaseModel& dataObject, bool async = false);

    // Without a name of a database and a table it never calls back. Throws SqlError when the table can't be read.
    static void loadData(const std::string& dbName, const std::string& tableName, const Type& modelType,
                         const Action<ModelList>& callBack);
    // Rows that don't fit the class are logged and left out.
    static ModelList createModels(const Type& modelType, const Rows& dataTable);
};

}
