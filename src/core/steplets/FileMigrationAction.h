// The migration of one of the player's files from a range of versions to a new one, as a condition action on either
// base. A concrete one overrides ApplyMigration: it changes the file, calls the base, which stores the new version,
// and reports with OnActionComplete.
#pragma once

#include "core/files/FileUtils.h"
#include "core/steplets/ConditionAction.h"

namespace game {

template<class Base> class FileMigrationAction : public Base {
public:
    bool CheckCondition() override {
        if (!std::filesystem::exists(FileUtils::GetSandBoxPathToFile(_fileName))) return false;
        _currentFileVection = FileUtils::GetFileVersion(_fileName);
        return _minFileVersion <= _currentFileVection && _currentFileVection <= _maxFileVersion;
    }
    virtual bool ApplyMigration() {
        if (_updateFileVersion && _currentFileVection < _newFileVersion)
            FileUtils::SetFileVersion(_fileName, _newFileVersion, _saveFileVersion);
        return true;
    }

protected:
    std::string TempFileName() const { return _fileName + "Temp"; }
    void RemoveFile(const std::string& name) { FileUtils::SafeDelete(FileUtils::GetSandBoxPathToFile(name)); }

    int _minFileVersion = 0;
    int _maxFileVersion = 0;
    std::string _fileName;
    bool _updateFileVersion = true;
    bool _saveFileVersion = false;
    int _newFileVersion = 0;
    int _currentFileVection = -1; // found by the last CheckCondition
};

}
