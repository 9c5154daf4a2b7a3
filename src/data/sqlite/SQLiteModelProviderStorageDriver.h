// A shipped database as a store of models. The player's copy of it is also written.
#pragma once

#include "data/json/FileModelProviderStorageDriver.h"
#include "data/sqlite/ISqliteDatabase.h"

namespace game {

class SQLiteModelProviderStorageDriver : public FileModelProviderStorageDriver {
public:
    SQLiteModelProviderStorageDriver(const std::string& fileName, int fileVersion);

    void beginSaveData(const Value& data, Action<bool> answer) override;

protected:
    void copyShipped(Action<bool> answer) override;
    void readFile(Action<Value> answer) override { answer(Value(db_)); }

private:
    const std::shared_ptr<ISqliteDatabase> db_;
};

}
