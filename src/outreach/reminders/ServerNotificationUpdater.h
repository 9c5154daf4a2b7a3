// Keeps the switch for reminders the same on the game server. Who gets them from there needs none of this device.
#pragma once

#include "net/NotificationServerApi.h"
#include "outreach/reminders/BaseNotificationController.h"

namespace game {

class ServerNotificationUpdater : public BaseNotificationController {
public:
    static constexpr const char *notificationsProvider = "provider", *localNotificationsStatus = "local",
                                *localNotificationProvider = "local";
    // Of this device: the server has yet to learn what the player has chosen.
    static constexpr const char* untoldPref = "NotificationsUntold";

    Event<std::string> onNotificationProviderReceived;

    void initialize() override;
    void applySettingsFromServer(const JSONNode& answer);
    void sendSettingsToServer();

    static void describe(Describe<ServerNotificationUpdater>&);

private:
    std::shared_ptr<NotificationServerApi> notificationServerApi_;
    JSONClass settings_;
    bool isChosenHere_ = false;
};

}
