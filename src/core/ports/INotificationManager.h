// Reminds the player of the game while it is closed. NotificationsCollection has all reminders; Reminders is the short way:
//
//   auto box = reminders->getNotification("box");
//   box->delay = 8 * 3600;
//   reminders->sendNotification(box->id);
#pragma once

#include "core/ports/IPushNotification.h"

namespace game {

class INotificationManager {
public:
    virtual ~INotificationManager() = default;

    virtual bool notificationOn() const = 0; // the player wants reminders
    virtual void setNotificationOn(bool isOn) = 0;

    // Gives the one that counts: that which has this name already, or the new one with its id.
    virtual std::shared_ptr<IPushNotification> addNotification(std::shared_ptr<IPushNotification> added) = 0;
    virtual std::shared_ptr<IPushNotification> getNotification(int id) const = 0; // null: unknown
    virtual std::shared_ptr<IPushNotification> getNotification(const std::string& name) const = 0;

    // As soon as reminders are ready. What is sent again takes the place of the first.
    virtual void sendNotification(int id) = 0;
    virtual void cancelNotification(int id) = 0;
    virtual void end() = 0; // the player is forgotten: all are cancelled, and none is taken any more

    // What messages from outside the player wants to hear of, such as new tournaments. Nothing subscribes to them yet.
    virtual void addTopicWithoutSubscribe(const std::string& topic) = 0;
};

}
