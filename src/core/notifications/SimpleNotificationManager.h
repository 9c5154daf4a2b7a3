// Reminders for the time when the game is closed. So far no device shows them: this only keeps what is planned, and when.
//
//   auto reminders = D::i<SimpleNotificationManager>();
//   reminders->addNotification({.id = "goldenHours", .textKey = "golden_hours_now", .delay = 3600});
//   reminders->sendNotification("goldenHours");      in an hour
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "core/util/DateTime.h"
#include "engine/base/Type.h"

namespace engine {
template<class T> class Describe;
}

namespace game {

struct PushNotification {
    std::string id;
    std::string textKey;
    int delay = 0; // seconds from the moment when it is sent
    static void describe(engine::Describe<PushNotification>&);
};

class SimpleNotificationManager : public std::enable_shared_from_this<SimpleNotificationManager>,
                                  public IStartService {
public:
    void addNotification(PushNotification notification);                  // in place of one with the same id
    const PushNotification* getNotification(const std::string& id) const; // null: nobody knows it
    void sendNotification(const std::string& id);
    void cancelNotification(const std::string& id) { planned_.erase(id); }

    std::map<std::string, DateTime> planned() const; // by their ids; none while the player wants none

    void make() override;
    static void describe(engine::Describe<SimpleNotificationManager>&);

private:
    std::map<std::string, PushNotification> notifications_;
    std::map<std::string, DateTime> planned_;
};

}
