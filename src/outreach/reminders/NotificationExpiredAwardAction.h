// Gold for who comes back after a reminder: once the lobby is quiet, and only if a level was won since the last such gift,
// so that no clock makes gold.
#pragma once

#include "data/entities/UDModification.h"
#include "outreach/reminders/NotificationExpiredAction.h"
#include "ui/popups/Popup.h"

namespace game {

class NotificationExpiredAwardAction : public NotificationExpiredAction {
public:
    static constexpr const char *levelWonKey = "levelWonSinceGift", // 0: the next gift has to be earned
        *giftsKey = "giftsForComingBack";                           // how many there were

    std::string newAwardPopupName = "Newaward/NewAwardPopup";
    int awardCount = 500;

    void doAction(Action<> callback) override;

    void onCreate() override;
    static void describe(Describe<NotificationExpiredAwardAction>&);

private:
    static bool isEarned();
    bool isDue() const;
    void onLevelWon();
    void offer();
    void open(const Action<>& done);
    void onOpened(const Ref<Popup>& popup) const;
    void finish();

    bool isListening_ = false;
    int giftsBefore_ = 0; // on all devices of the player, when this one was decided on
    Action<> actionOnFinish_;
};

}
