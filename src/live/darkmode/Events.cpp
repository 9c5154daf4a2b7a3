/*
 * Describes the fields of both events. The key eventName stands for the member name, not for the
 * constant called eventName.
 */
#include "live/darkmode/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(DarkModeActivated) {
    d.field("eventName", &DarkModeActivated::name);
    d.field("isActivate", &DarkModeActivated::isActivate);
}
DESCRIBE(DarkModeStats) {
    d.field("eventName", &DarkModeStats::name);
    d.field("constellationQuantity", &DarkModeStats::constellationQuantity);
    d.field("lvlQuantity", &DarkModeStats::lvlQuantity);
}

}
