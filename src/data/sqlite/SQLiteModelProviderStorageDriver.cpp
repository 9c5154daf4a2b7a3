#include "data/sqlite/SQLiteModelProviderStorageDriver.h"

#include "data/sqlite/SqliteDatabaseManager.h"
#include "engine/base/Workers.h"

namespace game {

SQLiteModelProviderStorageDriver::SQLiteModelProviderStorageDriver(const std::string& fileName,
                                                                   int fileVersion)
    : FileModelProviderStorageDriver(fileName, fileVersion, true),
      db_(SqliteDatabaseManager::GetDatabase(fileName)) {}

void SQLiteModelProviderStorageDriver::CopyShipped(Action<bool> answer) {
    Workers::run([db = db_] { return db->ReCopyDatabase(); },
                 [answer = std::move(answer)](const JobResult<bool>& copied) { answer(*copied); });
}

void SQLiteModelProviderStorageDriver::beginSaveData(const Value& data, Action<bool> answer) {
    db_->BeginExecuteNonQuery(data.as<ISqliteDatabase::Statements>(), std::move(answer));
}

}
