/*
 * Builds a file migration action from constructor arguments, on a base template that takes
 * ConditionAction as its parameter.
 */
#pragma once

#include "core/steplets/FileMigrationAction.h"

namespace game {

class MigrationConditionAction : public FileMigrationAction<ConditionAction> {
public:
    MigrationConditionAction(int minFileVersion, int maxFileVersion, std::string fileName, int newFileVersion,
                             bool updateFileVersion = true, bool saveFileVersion = false) {
        // The members belong to the base class, so they are assigned in the body: an initializer
        // list can't name them.
        _minFileVersion = minFileVersion;
        _maxFileVersion = maxFileVersion;
        _fileName = std::move(fileName);
        _newFileVersion = newFileVersion;
        _updateFileVersion = updateFileVersion;
        _saveFileVersion = saveFileVersion;
    }
    bool StartAction() override { return ApplyMigration(); } // a queue has asked for the condition before
};

}
