// The game's databases by their file names. Safe from any thread.
#pragma once

#include "data/sqlite/ISqliteDatabase.h"

namespace game {

class SqliteDatabaseManager {
public:
    static std::shared_ptr<ISqliteDatabase> getDatabase(const std::string& name); // always the same one
};

}
