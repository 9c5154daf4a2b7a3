// The migration of one of the player's files from a range of versions to a new one, as a condition action on either
// base. A concrete one overrides applyMigration: it changes the file, calls the base, which stores the new version,
// and reports with onActionComplete.
#pragma once

#include "core/files/FileUtils.h"
#include "core/spare/ConditionAction.h"

namespace game {

template<class Base> class FileMigrationAction : public Base {
public:
    bool checkCondition() override {
        if (!std::filesystem::exists(FileUtils::getSandBoxPathToFile(fileName_))) return false;
        currentFileVersion_ = FileUtils::getFileVersion(fileName_);
        return minFileVersion_ <= currentFileVersion_ && currentFileVersion_ <= maxFileVersion_;
    }
    virtual bool applyMigration() {
        if (updateFileVersion_ && currentFileVersion_ < newFileVersion_)
            FileUtils::setFileVersion(fileName_, newFileVersion_, saveFileVersion_);
        return true;
    }

protected:
    std::string tempFileName() const { return fileName_ + "Temp"; }
    void removeFile(const std::string& name) { FileUtils::safeDelete(FileUtils::getSandBoxPathToFile(name)); }

    int minFileVersion_ = 0;
    int maxFileVersion_ = 0;
    std::string fileName_;
    bool updateFileVersion_ = true;
    bool saveFileVersion_ = false;
    int newFileVersion_ = 0;
    int currentFileVersion_ = -1; // found by the last checkCondition
};

}
