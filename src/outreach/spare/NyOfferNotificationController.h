// Tells in the evening that a special offer has begun, unless the player has seen it, and a day before its end.
#pragma once

#include "outreach/reminders/BaseNotificationController.h"
#include "shop/special/SpecialOfferManager.h"

namespace game {

class NyOfferNotificationController : public BaseNotificationController {
public:
    int startNotificationId = 27, endNotificationId = 28;
    std::string offerName; // empty: none

    void initialize() override;
    static void describe(Describe<NyOfferNotificationController>&);

private:
    Steplet updateNotificationStatus();
    static bool checkCondition(const SpecialOfferModel& offer);
};

}
