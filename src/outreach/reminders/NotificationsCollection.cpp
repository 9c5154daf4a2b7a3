/*
 * Describes the catalogue's two lists, reminders with fixed texts and with drawn ones.
 */
#include "outreach/reminders/NotificationsCollection.h"

namespace game {

DESCRIBE(NotificationsCollection) {
    d.base<Assetlet>();
    d.field("pushNotifications", &NotificationsCollection::pushNotifications);
    d.field("randomPushNotifications", &NotificationsCollection::randomPushNotifications);
}

}
