/*
 * Registers a condition action with its version range, file name and flags as fields, and runs the
 * migration only if the condition holds.
 */
#include "core/steplets/MBMigrationConditionAction.h"

namespace game {

DESCRIBE(MBMigrationConditionAction) {
    d.base<MBConditionAction>();
    d.field("_minFileVersion", &MBMigrationConditionAction::_minFileVersion);
    d.field("_maxFileVersion", &MBMigrationConditionAction::_maxFileVersion);
    d.field("_fileName", &MBMigrationConditionAction::_fileName);
    d.field("_updateFileVersion", &MBMigrationConditionAction::_updateFileVersion);
    d.field("_saveFileVersion", &MBMigrationConditionAction::_saveFileVersion);
    d.field("_newFileVersion", &MBMigrationConditionAction::_newFileVersion);
}

bool MBMigrationConditionAction::StartAction() {
    if (CheckCondition()) return ApplyMigration();
    // A failed condition is reported here, before false is returned; otherwise the answer is that
    // of ApplyMigration.
    OnActionComplete(ActionStatus::Fail);
    return false;
}

}
