/*
 * Comparing values is left to equals, unless a derived class overrides areValuesEqual.
 */
#include "dialogue/database/DialogueModel.h"

namespace game {

DESCRIBE(DialogueModel) { d.base<GEModel>(); }

bool DialogueModel::areValuesEqual(const DialogueModel& other) const { return equals(other); }

}
