/*
 * Offers the migration's settings to scene data and applies the migration only when its condition
 * holds.
 */
#include "core/spare/MBMigrationConditionAction.h"

namespace game {

DESCRIBE(MBMigrationConditionAction) {
    d.base<MBConditionAction>();
    d.field("_minFileVersion", &MBMigrationConditionAction::minFileVersion_);
    d.field("_maxFileVersion", &MBMigrationConditionAction::maxFileVersion_);
    d.field("_fileName", &MBMigrationConditionAction::fileName_);
    d.field("_updateFileVersion", &MBMigrationConditionAction::updateFileVersion_);
    d.field("_saveFileVersion", &MBMigrationConditionAction::saveFileVersion_);
    d.field("_newFileVersion", &MBMigrationConditionAction::newFileVersion_);
}

bool MBMigrationConditionAction::startAction() {
    if (checkCondition()) return applyMigration();
    // The failure is reported as well as returned, so that a listener hears of a step that didn't
    // apply.
    onActionComplete(ActionStatus::Fail);
    return false;
}

}
