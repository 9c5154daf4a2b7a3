// Keeps what the player is to be reminded of while the game is closed, each with its time. Nothing hands it to the device yet.
//
//   notifications->addNotification({"christmas_opens", "The next boot is open.", noon});
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "core/util/DateTime.h"
#include "engine/base/Described.h"

namespace game {

class SimpleNotificationManager : public IStartService,
                                  public std::enable_shared_from_this<SimpleNotificationManager> {
public:
    struct Notification {
        std::string id, text;
        DateTime time;
    };

    void addNotification(Notification notification); // in place of the one with its id
    void cancelNotification(const std::string& id) { planned_.erase(id); }
    const Notification* getNotification(const std::string& id) const; // null: none is planned

    // What messages from outside the player wants to hear of, such as new tournaments. Nothing subscribes to them yet.
    void addTopicWithoutSubscribe(const std::string& topic) { topics_.insert(topic); }
    const std::set<std::string>& topics() const { return topics_; }

    void make() override;
    static void describe(Describe<SimpleNotificationManager>&);

private:
    std::map<std::string, Notification> planned_;
    std::set<std::string> topics_;
};

}
