// Brings a stored file to a newer version, as a step of a start sequence.
#pragma once

#include "core/spare/FileMigrationAction.h"
#include "core/spare/MBConditionAction.h"

namespace game {

class MBMigrationConditionAction : public FileMigrationAction<MBConditionAction> {
public:
    bool startAction() override;

    static void describe(Describe<MBMigrationConditionAction>& d);
};

}
