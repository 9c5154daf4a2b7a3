// Hands reminders to the device.
#pragma once

#include "core/ports/IPushNotification.h"

namespace game {

class LocalNotification {
public:
    static constexpr const char *channelName = "Notifications",
                                *channelDescription = "Reminders about different events in game";

    static void sendNotification(const IPushNotification& notification, int64_t delay,
                                 const std::string& message); // in seconds
    static void cancelNotification(int id);                   // planned or shown
    static void clearNotifications();                         // all that are shown

private:
    static void init();
};

}
