/*
 * Connects a store of models to one database: loads get the database itself, saves bring finished
 * statements, and both the copying and the writing happen beside the main thread.
 */
#include "data/sqlite/SQLiteModelProviderStorageDriver.h"

#include "data/sqlite/SqliteDatabaseManager.h"
#include "engine/base/Workers.h"

namespace game {

SQLiteModelProviderStorageDriver::SQLiteModelProviderStorageDriver(const std::string& fileName,
                                                                   int fileVersion)
    : FileModelProviderStorageDriver(fileName, fileVersion, true),
      db_(SqliteDatabaseManager::getDatabase(fileName)) {}

void SQLiteModelProviderStorageDriver::copyShipped(Action<bool> answer) {
    // The job holds its own pointer, so the database outlives this driver if need be.
    Workers::run([db = db_] { return db->reCopyDatabase(); },
                 [answer = std::move(answer)](const JobResult<bool>& copied) { answer(*copied); });
}

void SQLiteModelProviderStorageDriver::beginSaveData(const Value& data, Action<bool> answer) {
    // `data` must hold Statements, as SQLiteModelProviderStrategyWrapper::prepareModels returns
    // them.
    db_->beginExecuteNonQuery(data.as<ISqliteDatabase::Statements>(), std::move(answer));
}

}
