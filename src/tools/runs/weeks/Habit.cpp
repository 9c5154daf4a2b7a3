/*
 * Gives Habit an empty description, which its subclasses name as their base.
 */
#include "tools/runs/weeks/Habit.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(Habit) {}

}
