/*
 * Describes the id as a field, tagged with the names of notifications.
 */
#include "outreach/reminders/NotificationExpiredAction.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(NotificationExpiredAction) {
    d.base<Scriptlet>();
    d.field("id", &NotificationExpiredAction::id).tag("names", "notifications");
}

}
