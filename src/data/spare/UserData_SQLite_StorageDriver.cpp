/*
 * Settles the file name before the base constructor gets it. After "a.sqlite" was stored, passing
 * "b.sqlite" still opens "a.sqlite"; the preference is shared by all instances.
 */
#include "data/spare/UserData_SQLite_StorageDriver.h"

#include "engine/device/Prefs.h"

namespace game {

namespace {

std::string lastingName(const std::string& fileName) {
    constexpr const char* pref = "UDDatabaseFileName";
    std::string kept = Prefs::getText(pref);
    if (!kept.empty()) return kept;
    Prefs::setText(pref, fileName);
    Prefs::save();
    return fileName;
}

}

UserData_SQLite_StorageDriver::UserData_SQLite_StorageDriver(const std::string& fileName, int fileVersion)
    : SQLiteModelProviderStorageDriver(lastingName(fileName), fileVersion) {}

}
