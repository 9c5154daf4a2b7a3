#include "data/sqlite/SqliteDatabaseManager.h"

#include "data/sqlite/SqliteDatabase.h"

namespace game {

std::shared_ptr<ISqliteDatabase> SqliteDatabaseManager::getDatabase(const std::string& name) {
    static std::mutex mutex;
    static std::map<std::string, std::shared_ptr<ISqliteDatabase>> databases;
    std::lock_guard lock(mutex);
    auto& database = databases[name];
    if (!database) database = std::make_shared<SqliteDatabase>(name);
    return database;
}

}
