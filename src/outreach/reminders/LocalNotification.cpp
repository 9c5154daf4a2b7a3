/*
 * Translates the game's reminders into calls to the device's notifications. The public methods run
 * init() first, so the channel is there before anything is planned, cancelled or cleared.
 */
#include "outreach/reminders/LocalNotification.h"

#include "engine/device/sdk/Sdk.h"

namespace game {

void LocalNotification::init() {
    auto& device = Sdk::notifications();
    // A known channel shows that the setup was done, so start() isn't repeated.
    if (device.hasChannel(channelName)) return;
    device.start();
    device.registerChannel(channelName, channelName, channelDescription);
}

void LocalNotification::sendNotification(const IPushNotification& notification, int64_t delay,
                                         const std::string& message) {
    constexpr int64_t milliseconds = 1000;
    init();
    // The device counts in milliseconds: a delay of 90 becomes 90000. A repeat of 0 stands for a
    // reminder that isn't periodic.
    Sdk::notifications().schedule(notification.id,
                                  {.channel = channelName,
                                   .title = notification.title(),
                                   .text = message,
                                   .delay = delay * milliseconds,
                                   .repeat = notification.periodic ? notification.timeOut * milliseconds : 0,
                                   .colour = notification.color});
}

void LocalNotification::cancelNotification(int id) {
    init();
    Sdk::notifications().cancel(id);
}

void LocalNotification::clearNotifications() {
    init();
    Sdk::notifications().clearShown();
}

}
