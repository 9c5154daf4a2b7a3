// Brings a stored file to a newer version, as a step that code puts into a queue.
#pragma once

#include "core/spare/FileMigrationAction.h"

namespace game {

class MigrationConditionAction : public FileMigrationAction<ConditionAction> {
public:
    MigrationConditionAction(int minFileVersion, int maxFileVersion, std::string fileName, int newFileVersion,
                             bool updateFileVersion = true, bool saveFileVersion = false) {
        minFileVersion_ = minFileVersion;
        maxFileVersion_ = maxFileVersion;
        fileName_ = std::move(fileName);
        newFileVersion_ = newFileVersion;
        updateFileVersion_ = updateFileVersion;
        saveFileVersion_ = saveFileVersion;
    }
    bool startAction() override { return applyMigration(); } // a queue has asked for the condition before
};

}
