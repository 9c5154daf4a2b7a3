// The catalogue of reminders. Each has a name and an id of its own, by which the game plans it.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "outreach/reminders/RandomSerializedPushNotification.h"

namespace game {

class NotificationsCollection : public SingletonAssetlet<NotificationsCollection> {
public:
    std::vector<SerializedPushNotification> pushNotifications;
    std::vector<RandomSerializedPushNotification> randomPushNotifications;

    static void describe(Describe<NotificationsCollection>&);
};

}
