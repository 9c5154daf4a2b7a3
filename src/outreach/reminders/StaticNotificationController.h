// Knows all reminders, and when those that were sent arrive: never at night, and a quarter of an hour apart.
//
// What was sent outlives the program, so that each start can hand it to the device once more, in the language of the day.
// SimpleNotificationManager is the way to it for the rest of the game.
#pragma once

#include "core/ports/IPushNotification.h"

namespace game {

class StaticNotificationController {
public:
    using Notification = std::shared_ptr<IPushNotification>;

    static constexpr int dndUserHourFrom = 10, dndUserHourTo = 22; // reminders come between them
    static constexpr const char *storageKey = "NotificationsStorage", *prefsKey = "RelevantNotificationsJson";

    static void load(); // everything anew: the catalogue, what code has added, and what was sent

    static Notification getNotification(int id); // null: unknown
    static Notification getNotification(const std::string& name);
    // Gives the one of that name if there is one. Others get an id, and are known with the next start, too.
    static Notification addNotification(Notification added);
    static Notification removeNotification(const std::string& name); // gives what was removed

    static inline bool notificationOn = false; // while it isn't, nothing is sent
    static void sendNotification(int id);      // in place of an earlier one
    static void cancelNotification(int id);    // for good
    static void rePushNotification(int id) {
        cancelNotification(id);
        sendNotification(id);
    }
    static void forgetAll();              // that were sent: they were for somebody else
    static void cancelAllNotifications(); // on the device; they can be sent again:
    static void sendRelevantNotifications();
    static void cancelDue(int64_t from, int64_t until); // those that arrive then, in Unix time
    static bool checkIfExpired(int id);                 // it was sent, and has arrived

    // A message "{player} is back" has the variable "player" in it.
    static void setVariable(const std::string& name, const std::string& value) { variables_[name] = value; }
    static std::string substituteVariables(const std::string& message);

private:
    struct RelevantNotificationNode {
        Notification notification;
        int64_t timeStamp = 0, arriveTimeStamp = 0; // when it was sent, and when it arrives: Unix times
    };

    static std::optional<int64_t> arrivalOf(const IPushNotification& notification); // nothing: not at all
    static void handToDevice(const RelevantNotificationNode& node, int64_t now);
    static void saveAdded();
    static void loadRelevantNotifications();
    static void saveRelevantNotifications();

    static inline std::map<int, Notification> idToNotification_;
    static inline std::set<int> added_; // those that the catalogue lacks
    static inline std::vector<RelevantNotificationNode> relevantNotifications_;
    static inline std::map<std::string, std::string> variables_;
};

}
