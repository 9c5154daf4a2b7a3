// The way to the reminders for the rest of the game, as INotificationManager. Its start waits for the player's data: then it
// sees which reminders have arrived, and plans those that count from each start. So it does whenever the player comes back to a
// game that was kept in memory.
#pragma once

#include "core/ports/INotificationManager.h"
#include "core/settings/GameSettings.h"
#include "outreach/reminders/NotificationExpiredAction.h"

namespace game {

class SimpleNotificationManager : public Scriptlet, public INotificationManager {
public:
    static constexpr const char* startNotificationsNames[] = {"1day", "2day", "3day", "lives_restored"};

    std::vector<Ref<NotificationExpiredAction>> expiredActions;
    std::vector<std::string> interestingVariables; // of the story, that messages may hold

    Event<bool> onStatusChanged;

    bool initialized() const { return initialized_; }
    bool notificationOn() const override;
    void setNotificationOn(bool isOn) override;
    NotificationsProviderType notificationsProvider() const;
    void setNotificationsProvider(NotificationsProviderType provider);

    std::shared_ptr<IPushNotification> addNotification(std::shared_ptr<IPushNotification> added) override;
    std::shared_ptr<IPushNotification> getNotification(int id) const override;
    std::shared_ptr<IPushNotification> getNotification(const std::string& name) const override;
    void sendNotification(int id) override;
    void cancelNotification(int id) override;
    void end() override;
    void addTopicWithoutSubscribe(const std::string& topic) override { topics_.insert(topic); }

    void onCreate() override;
    void onStart() override { startSteplet(work()); }
    void onFocus(bool hasFocus) override { isInFront_ = hasFocus; }
    static void describe(Describe<SimpleNotificationManager>&);

private:
    Steplet work();
    void initialize();
    void welcome();
    void applyNotificationsSettings();
    void checkExpiredActions();
    void run(const Ref<NotificationExpiredAction>& action);
    void rePushStartNotifications();
    void onVariableChanged(const std::string& name, const Value& value);

    bool initialized_ = false, isInFront_ = true, isOver_ = false;
    int64_t seenUntil_ = 0; // the time for which the player needs no reminders: he was here
    std::vector<std::pair<int, bool>> waiting_; // ids, and whether they are sent or cancelled
    std::set<std::string> topics_;
};

}
