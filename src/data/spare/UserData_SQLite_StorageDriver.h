// A database with the player's own data: nothing that ships ever takes its place, and it keeps the first name that it has had
// on this device.
#pragma once

#include "data/sqlite/SQLiteModelProviderStorageDriver.h"

namespace game {

class UserData_SQLite_StorageDriver : public SQLiteModelProviderStorageDriver {
public:
    UserData_SQLite_StorageDriver(const std::string& fileName, int fileVersion);

protected:
    void copyShipped(Action<bool> answer) override { answer(true); }
};

}
